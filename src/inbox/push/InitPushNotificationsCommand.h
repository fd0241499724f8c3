#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "kernel/Subject.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::bonus {
class BonusService;
}
namespace poker::connection {
class PokerUserProvider;
}
namespace poker::popup {
class PopupManager;
}
namespace poker::social {
class ISocialService;
}

namespace poker::inbox {

class FirebaseCore;
class IPushNotificationsManager;

// Registers the device, and tells the server by which token it is reached. The player sees nothing of it.
class InitPushNotificationsCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void requestToken();
    void send(const Text& token);
    void fail(const char* message, const Any& error);

    Inject<FirebaseCore> core;
    Inject<IPushNotificationsManager> push;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<social::ISocialService> social;
    Inject<ILogger> logger;
};

// Phones register with each session: Androids at once, iPhones as their player has closed a daily bonus. Who
// comes for the first day isn't asked yet.
class PushNotificationsService final : public Object {
public:
    void start();
    void init() { commands->run<InitPushNotificationsCommand>(); }

private:
    Inject<DirectCommandMap> commands;
    Inject<bonus::BonusService> bonuses;
    Inject<popup::PopupManager, LATE> popups;
    Subject dailyBonus_{this};
};

} // namespace poker::inbox
