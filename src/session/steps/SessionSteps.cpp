#include "session/steps/SessionSteps.h"

#include "connection/ConnectionService.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/tracking/IErrorTracker.h"
#include "player/user/ISignedInUser.h"
#include "runtime/HttpClient.h"
#include "session/AuthService.h"
#include "session/RemoteService.h"
#include "session/ServerAuthModel.h"
#include "social/ISocialService.h"

namespace poker::session {

using foundation::ServerError;
using foundation::SystemUtil;

namespace {
constexpr double TIME_OUT = 5;
constexpr double PAUSE = 1000; // milliseconds after a refusal
constexpr double SHORTEST_TIME_OUT = 5000;
} // namespace

void RefusableCommand::execute() {
    logger->debug("execute");
    if (isPatient) end_ = Loop::current().time() + remote->timeOut();
    ask();
}

double RefusableCommand::nextTimeOut() {
    if (!isPatient) return remote->timeOut();
    return std::min(++questions_ * SHORTEST_TIME_OUT, std::max(PAUSE, end_ - Loop::current().time()));
}

void RefusableCommand::onRefused(const Ref<Error>& error) {
    logger->error("error: {0}", error->text());
    if (Loop::current().time() + PAUSE >= end_) return dispatchComplete(false, failure(*error));
    Loop::current().after(PAUSE, bind(this, &RefusableCommand::ask));
}

void PrepareRemoteServiceCommand::ask() {
    remote->prepareRemoteService(social->authData(), nextTimeOut())
        .then(bind(this,
                   [this](const Text& queue) {
                       logger->debug("complete, {0}", queue);
                       dispatchComplete(true);
                   }),
              bind(this, &PrepareRemoteServiceCommand::onRefused));
}

// If the server gave no answer, it hasn't refused the player: his sign-in is kept.
Any PrepareRemoteServiceCommand::failure(const Error& error) const {
    const bool isSilent = dynamic_cast<const NoAnswerError*>(&error);
    return make<ServerError>(isSilent ? ServerError::SERVER_CONNECT : ServerError::PLAYER_REFUSED);
}

void ServerConnectCommand::ask() {
    remote->connect().then(bind(this,
                                [this] {
                                    logger->debug("complete");
                                    dispatchComplete(true);
                                }),
                           bind(this, &ServerConnectCommand::onRefused));
}

void ServerConnectCommand::cancel() {
    if (isRunning()) remote->disconnect();
    RefusableCommand::cancel();
}

Any ServerConnectCommand::failure(const Error&) const {
    return make<ServerError>(ServerError::SERVER_CONNECT);
}

connection::AuthData ServerAuthCommand::signIn() const {
    connection::AuthData data = social->authData();
    data.isMobile = SystemUtil::isAppRuntime();
    // An Android guest is known by his device, whose id has changed with a version of ours: the server moves
    // him.
    if (SystemUtil::isAndroid() && social->realm() == "GUEST" && accounts) {
        const Text oldId = accounts->getOldDeviceID();
        if (oldId != social->userIdSocial()) {
            data.socialIdNew = data.socialId;
            data.socialId = oldId;
        }
    }
    return data;
}

void ServerAuthCommand::executeInternal() {
    const connection::AuthData data = signIn();
    logger->debug("execute, realm: {0}, version: {1}", data.realm, data.version);
    auth->auth(data, responder(), TIME_OUT);
}

void ServerAuthCommand::onResult(const player::AuthContract* answer) {
    if (!answer) {
        logger->fatal("The sign-in got an empty answer");
        return fail(ServerError::INVALID_SESSION_ID);
    }
    model->setAuthData(*answer);
    if (model->isUserAuthentication()) {
        logger->info("user is authenticated, guid {0}", model->globalUserId());
        if (tracker && !model->needCreatedUser())
            tracker->setUserValue("globalUserId", model->globalUserId());
        connection->sendHeaders().setSessionId(model->sessionId());
        dispatchComplete(true);
    } else if (model->serverTechnicalWorks()) {
        logger->warn("technical works");
        fail(ServerError::TECHNICAL_WORK);
    } else if (model->isUserBanned()) {
        logger->warn("user is banned");
        fail(ServerError::USER_GAME_BANNED);
    } else {
        logger->error("no session");
        fail(ServerError::INVALID_SESSION_ID);
    }
}

void ServerAuthCommand::onError(const connection::OperationError& error) {
    if (error.errorID() != connection::OperationError::NOT_CONNECTED) return RequestTries::onError(error);
    logger->error("user auth error, {0}", error.text());
    fail(ServerError::SERVER_CONNECT);
}

void ServerAuthCommand::onTimeOut() {
    logger->warn("time out");
    fail(ServerError::SERVER_CONNECT);
}

void ServerAuthCommand::fail(int errorID) {
    dispatchComplete(false, make<ServerError>(errorID));
}
Any ServerAuthCommand::failure() const {
    return make<ServerError>(ServerError::INVALID_SESSION_ID);
}

void ServerRegisterCommand::execute() {
    user->setGlobalUserId(model->globalUserId());
    logger->debug("execute, guid {0}", model->globalUserId());
    setLimit(3);
}

void ServerRegisterCommand::executeInternal() {
    auth->registerSession(user->globalUserId(), responder(), TIME_OUT);
}

void ServerRegisterCommand::onResult(const Json*) {
    logger->debug("complete");
    dispatchComplete(true);
}

Any ServerRegisterCommand::failure() const {
    return make<ServerError>(ServerError::REGISTER);
}

} // namespace poker::session
