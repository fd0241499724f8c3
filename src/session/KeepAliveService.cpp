#include "session/KeepAliveService.h"

#include <cmath>

#include "connection/ConnectionService.h"
#include "connection/providers/AuthProvider.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "player/user/ISignedInUser.h"

namespace poker::session {

using connection::ServerEvent;

namespace {
// The first answer may take longer: the server has much to do for a player who comes.
constexpr double FIRST_TIME_OUT = 10;

// How far the device's calendar is ahead of the copy of the server's clock, which stands still in sleep.
double lead() {
    return Loop::current().wallTime() - foundation::CurrentDateTimeUtil::getClientUTCDateTime();
}
} // namespace

void KeepAliveService::start() {
    times_.clear();
    lead_ = NaN;
    timeOutCount_ = 0;
    if (request_) return;
    const auto provider = connection->getProvider<connection::AuthProvider>();
    if (!provider) throw Error("The keep-alive starts before the server is connected");
    request_ =
        provider->keepAlive(user->globalUserId())
            .addResponder<>({bind(this, &KeepAliveService::onResult), bind(this, &KeepAliveService::onError),
                             bind(this, &KeepAliveService::onTimeOut)})
            .timeOut(FIRST_TIME_OUT)
            .isDisposable(false)
            .request();
    request_->execute();
}

void KeepAliveService::stop() {
    timeOutCount_ = 0;
    if (const Ref<connection::Request> request = std::exchange(request_, nullptr)) request->destroy();
}

bool KeepAliveService::isRunning() const {
    return request_ && connection->isConnected();
}

double KeepAliveService::getLastAverageData(std::size_t max) const {
    const std::size_t count = std::min(max, times_.size());
    double sum = 0;
    for (std::size_t i = times_.size() - count; i < times_.size(); ++i)
        sum += times_[i];
    return count == 0 ? NaN : sum / static_cast<double>(count);
}

void KeepAliveService::send(double delay) {
    if (!request_) return;
    if (request_->totalTime() > 0) {
        times_.push_back(request_->totalTime());
        if (times_.size() > REMEMBERED_TIMES) times_.pop_front();
        logger->debug("ping {0}", times_.back());
    }
    if (!connection->isConnected()) return endSession();
    if (request_->isExecuting()) return;
    logger->debug("send");
    request_->setDelay(delay);
    request_->execute();
}

void KeepAliveService::endSession() {
    stop();
    bus->raise(ServerEvent::INVALID_SESSION);
}

// Whether the machine has slept since the session's first answer. An earlier sleep doesn't matter: right
// after that answer the clock is set to the server's time.
bool KeepAliveService::hasSlept() {
    constexpr double LONG = 10'000;
    if (std::isnan(lead_)) lead_ = lead();
    return std::abs(lead() - lead_) > LONG;
}

void KeepAliveService::onResult() {
    timeOutCount_ = 0;
    if (hasSlept()) {
        logger->warn("the calendar has jumped (invalid session)");
        return endSession();
    }
    logger->info("on keep alive");
    connection::RequestBuilder(request_).timeOut(properties->getProperty("keepAliveTimeOutSeconds").number());
    send(properties->getProperty("keepAliveDelaySeconds").number());
    if (request_) bus->raise(ServerEvent::KEEP_ALIVE_RESPONSE);
}

void KeepAliveService::onError(const connection::OperationError& error) {
    timeOutCount_ = 0;
    bus->raise(ServerEvent::KEEP_ALIVE_ERROR);
    if (error.isConnectionError() || error.errorID() == connection::OperationError::ERROR_STATUS) {
        logger->warn("error (invalid session), error: {0}", error.text());
        endSession();
    } else {
        logger->warn("error (send), error: {0}", error.text());
        send(0);
    }
}

void KeepAliveService::onTimeOut() {
    if (++timeOutCount_ <= KEEP_ALIVE_TIME_OUT_COUNT_LIMIT) {
        logger->warn("time out (send)");
        send(0);
    } else {
        logger->warn("time out (invalid session)");
        endSession();
    }
    bus->raise(ServerEvent::KEEP_ALIVE_TIME_OUT);
}

void StartSendKeepAliveCommand::execute() {
    logger->debug("execute");
    bus->listen(ServerEvent::KEEP_ALIVE_RESPONSE, this, [this] {
        logger->debug("complete");
        finish(true);
    });
    bus->listen(ServerEvent::KEEP_ALIVE_ERROR, this, &StartSendKeepAliveCommand::onFailed);
    bus->listen(ServerEvent::KEEP_ALIVE_TIME_OUT, this, &StartSendKeepAliveCommand::onFailed);
    keepAlive->start();
}

void StartSendKeepAliveCommand::onFailed(ServerEvent& event) {
    logger->error("error: {0}", event.type());
    keepAlive->stop();
    finish(false, make<foundation::ServerError>(foundation::ServerError::KEEP_ALIVE));
}

void StartSendKeepAliveCommand::finish(bool isSuccessful, const Any& data) {
    endSubscriptions();
    dispatchComplete(isSuccessful, data);
}

} // namespace poker::session
