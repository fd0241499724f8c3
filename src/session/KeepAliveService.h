#pragma once

#include <deque>

#include "connection/IKeepAliveService.h"
#include "connection/ServerEvent.h"
#include "connection/messaging/Request.h"
#include "foundation/commands/AsyncCommand.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Number.h"
#include "mvc/ILogger.h"

namespace poker::foundation {
class ApplicationProperties;
}
namespace poker::player {
class ISignedInUser;
}
namespace poker::connection {
class ConnectionService;
}

namespace poker::session {

// Tells the server again and again that the player is there. When it gets no answer any more, or the machine
// has slept, the session is over and "invalid_session" is raised.
class KeepAliveService final : public Object, public connection::IKeepAliveService {
public:
    // So many unanswered requests in a row are sent again; the next ends the session.
    static constexpr int KEEP_ALIVE_TIME_OUT_COUNT_LIMIT = 3;

    void start();
    void stop();
    // False once the session is over, also when nobody has listened to its end.
    bool isRunning() const;
    double getLastAverageData(std::size_t max) const override;

private:
    static constexpr std::size_t REMEMBERED_TIMES = 50;

    void onResult();
    void onError(const connection::OperationError& error);
    void onTimeOut();
    bool hasSlept();
    void send(double delay);
    void endSession();

    Inject<foundation::ApplicationProperties> properties;
    Inject<ILogger> logger;
    Inject<player::ISignedInUser> user;
    Inject<connection::ConnectionService> connection;
    Inject<EventDispatcher> bus;

    Ref<connection::Request> request_; // one for the whole session
    int timeOutCount_ = 0;
    std::deque<double> times_;
    double lead_ = NaN; // of the calendar, when the session began
};

// Starts it, and waits for the first answer.
class StartSendKeepAliveCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void onFailed(connection::ServerEvent& event);
    void finish(bool isSuccessful, const Any& data = {});

    Inject<EventDispatcher> bus;
    Inject<KeepAliveService> keepAlive;
    Inject<ILogger> logger;
};

} // namespace poker::session
