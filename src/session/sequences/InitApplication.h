#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "foundation/events/ApplicationEvent.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/EventCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::session {
class KeepAliveService;
class ServerAuthModel;
class SessionListeners;

// From an empty screen to a signed-in player. It ends at the first step that fails, and says so.
class InitApplicationCommandSequence final : public foundation::SequenceMacro {
public:
    // What the first start loaded is there still after a logout.
    void executeAfterLogout();
    void prepare() override {}
    void execute() override;

private:
    void addSteps();
    void onNetwork(bool isConnected);
    void onConnected(bool isConnected);
    void onProgress();
    void onEnd(bool isSuccessful, const Any& error);
    void fail(const Any& error);

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<DirectCommandMap> commands;
    Inject<SessionListeners> listeners;
    Inject<ServerAuthModel> auth;
    bool isAfterLogout_ = false;
    double progress_ = 0;
    double share_ = 0;
};

// Starts the program, again and again if need be, until it runs. A newer start takes the place of one that
// waits.
class InitApplicationWrapperCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void start();
    void onComplete();

    InjectData<foundation::ApplicationEvent::INIT_APPLICATION> wanted;
    Inject<EventDispatcher> bus;
    Inject<EventCommandMap> events;
    Inject<DirectCommandMap> commands;
    Inject<KeepAliveService> keepAlive;
    bool isAfterLogout_ = false;
    Ref<InitApplicationCommandSequence> sequence_;
};

} // namespace poker::session
