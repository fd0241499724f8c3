#pragma once

#include "connection/messaging/Responder.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"
#include "popup/Windows.h"
#include "tourney/ITourneyGameUpdateListener.h"

namespace poker::connection {
class GameProvider;
class PokerUserProvider;
} // namespace poker::connection
namespace poker::notifications {
class NotificationService;
}

namespace poker::tourney {

class SnGTourneyGameService;

// What the server tells of tourneys, unasked: to the open table, and to the player.
class TourneyService final : public Object {
public:
    // At a tourney's table, once its topic is subscribed.
    void subscribeOnTourneyStatusTopic();
    void addSnGTourneyGameUpdateListeners(int gameTableId, ITourneyGameUpdateListener& listener);
    // Ends both.
    void unSubscribeOnTourneyGameUpdate(int gameTableId, ITourneyGameUpdateListener& listener);

    using StatusHandler = Callback<const table::TourneyStatusContract*>;
    void addSnGStatusHandler(const StatusHandler& handler);
    void removeSnGStatusHandler(const StatusHandler& handler);

    // The time-out is in seconds.
    void validateRegistrationSnG(const Text& targetUserId,
                                 const connection::Responder<table::TourneyValidateContract>& responder,
                                 double timeOut);

    // At any table: a tourney is about to start.
    void addGameNotificationHandler();
    void removeOnGameNotification();

    // The player's own finish, also one that came during the start-up. It is heard once.
    void addUserFinishTourneyListener();
    void removeUserFinishTourneyListener();

private:
    void onGameNotification(const table::TourneyNotificationContract* news);
    void onUserFinish(const table::FinishTourneyContract* finish);

    Inject<ILogger> logger;
    Inject<DirectCommandMap> commands;
    Inject<connection::GameProvider, LATE> game;
    Inject<connection::PokerUserProvider, LATE> user;
    Inject<SnGTourneyGameService, LATE> registration;
    Inject<notifications::NotificationService, LATE> notifications;
    Inject<popup::Window<table::FinishTourneyContract>> finishWindow;
};

} // namespace poker::tourney
