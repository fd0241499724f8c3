#include "social/SignInSteps.h"

#include "foundation/errors/StartupErrors.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/text/Md5.h"
#include "foundation/text/StringUtil.h"
#include "foundation/tracking/IErrorTracker.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserInfoService.h"
#include "player/user/UserProfileModel.h"
#include "runtime/HttpClient.h"
#include "social/SocialEvent.h"
#include "social/SocialModel.h"
#include "social/SocialService.h"

namespace poker::social {

using foundation::ApplicationEvent;
using foundation::SystemUtil;

void BootstrapSocialAuthCommand::execute() {
    social->listen(SocialEvent::ON_AUTH_FROM_STORED_COMPLETE, this, &BootstrapSocialAuthCommand::onStoredEnd);
    social->listen(SocialEvent::ON_AUTH_FROM_STORED_ERROR, this, &BootstrapSocialAuthCommand::onStoredEnd);
    social->authFromStoredData();
}

void BootstrapSocialAuthCommand::cancel() {
    social->cancelAuth();
    AsyncCommand::cancel();
}

void BootstrapSocialAuthCommand::onStoredEnd() {
    endSubscriptions();
    if (social->isAuthorized()) return finish(true);
    // The panel's buttons start the sign-in; here only its outcome counts.
    social->listen(SocialEvent::ON_AUTH_COMPLETE, this, [this] {
        bus->raise(ApplicationEvent::SOCIAL_COMPLETE_AUTH);
        finish(true);
    });
    social->listen(SocialEvent::ON_AUTH_ERROR, this, [this] {
        bus->raise(ApplicationEvent::SOCIAL_ERROR_AUTH);
        finish(false);
    });
    social->listen(SocialEvent::ON_AUTH_CANCEL, this,
                   [this] { bus->raise(ApplicationEvent::SOCIAL_CANCEL_AUTH); });
    // On a network's own page he has chosen already.
    if (SystemUtil::webLaunch()) return social->auth(properties->getProperty("socialNetType").text());
    bus->raise(ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, model->authTypes());
}

void BootstrapSocialAuthCommand::finish(bool isSignedIn) {
    endSubscriptions();
    logger->debug("complete: {0}", isSignedIn);
    if (!isSignedIn)
        return dispatchComplete(false, make<foundation::SocialError>(foundation::SocialError::USER_AUTH));
    tracker->setUserValue("socialRealm", social->realm());
    dispatchComplete(true);
}

// The id of a device's account is enough to sign in, and may be the player's name: the error tracker gets
// hashes of both.
Text BootstrapGetMyUserSocialModelCommand::forTracker(const Text& idOrName) const {
    const std::string network = social->socialNetType();
    return network == "LOCAL" || network == "GUEST" ? Text(foundation::md5(idOrName)) : idOrName;
}

void BootstrapGetMyUserSocialModelCommand::execute() {
    social->getMyUserModel().then(
        bind(this,
             [this](const player::UserSocialModel& profile) {
                 tracker->setUserValue("socialId", forTracker(profile.userIdSocial));
                 tracker->setUserValue("socialName", forTracker(profile.firstName + " " + profile.lastName));
                 tracker->setUserValue("socialLink", profile.link);
                 dispatchComplete(true);
             }),
        bind(this, [this](const Ref<Error>& error) {
            logger->error("error {0}", error->text());
            using foundation::ServerError;
            using foundation::SocialError;
            if (dynamic_cast<const NoAnswerError*>(error.get())) // his network hasn't refused him
                return dispatchComplete(false, make<ServerError>(ServerError::SERVER_CONNECT));
            dispatchComplete(false, make<SocialError>(SocialError::GET_MY_USER_SOCIAL));
        }));
}

bool CheckGroupIsMemberGuard::approve() const {
    if (!social->isAuthorized() || user->profile().groupMember()) return false;
    const std::string network = social->socialNetType();
    return (network == "VK" || network == "OK") && foundation::StringUtil::isTextValid(social->groupId());
}

void CheckGroupIsMemberCommand::execute() {
    logger->debug("execute");
    social->groupIsMember(social->userIdSocial())
        .then(bind(this,
                   [this](bool isMember) {
                       logger->debug("complete: {0}", isMember);
                       if (isMember) users->joinSocialGroup();
                       dispatchComplete(true);
                   }),
              bind(this, [this](const Ref<Error>& error) {
                  logger->error("error: {0}", error->text());
                  dispatchComplete(false);
              }));
}

void BootstrapUpdateSocialProfileCommand::executeInternal() {
    users->updateSocialProfile(*social->userSocialModel(), 5, responder());
}

void BootstrapUpdateSocialProfileCommand::onError(const connection::OperationError& error) {
    logger->warn("Non critical error: {0}", error.text());
    dispatchComplete(true);
}

void BootstrapUpdateSocialProfileCommand::onTimeOut() {
    logger->warn("Non critical time out error");
    dispatchComplete(true);
}

} // namespace poker::social
