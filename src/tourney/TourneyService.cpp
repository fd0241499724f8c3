#include "tourney/TourneyService.h"

#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "tourney/NotificationCommands.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyNotifications.h"

namespace poker::tourney {

using Listener = ITourneyGameUpdateListener;

void TourneyService::subscribeOnTourneyStatusTopic() {
    game->subscribeOnTourneyStatusTopic().execute();
}

void TourneyService::addSnGTourneyGameUpdateListeners(int gameTableId, Listener& listener) {
    addSnGStatusHandler(bind(&listener, &Listener::onTourneyStatusHandler));
    game->sngTourneyGamePlayersUpdateListener(gameTableId)
        .addResultHandler(bind(&listener, &Listener::onChangeTourneyPlayersCount))
        .execute();
    game->sngPlayerFinishedTourneyListener(gameTableId)
        .addResultHandler(bind(&listener, &Listener::onPlayerFinishedTourney))
        .execute();
    game->sngKnockoutUserListener(gameTableId)
        .addResultHandler(bind(&listener, &Listener::onKnockoutUser))
        .execute();
    user->sngKnockoutPlayerByUsListener()
        .addResultHandler(bind(&listener, &Listener::onKnockoutUserByUs))
        .execute();
}

void TourneyService::unSubscribeOnTourneyGameUpdate(int gameTableId, Listener& listener) {
    game->unSubscribeOnTourneyStatusTopic().execute();
    removeSnGStatusHandler(bind(&listener, &Listener::onTourneyStatusHandler));
    game->sngTourneyGamePlayersUpdateListener(gameTableId)
        .removeResultHandler(bind(&listener, &Listener::onChangeTourneyPlayersCount));
    game->sngPlayerFinishedTourneyListener(gameTableId)
        .removeResultHandler(bind(&listener, &Listener::onPlayerFinishedTourney));
    game->sngKnockoutUserListener(gameTableId)
        .removeResultHandler(bind(&listener, &Listener::onKnockoutUser));
    user->sngKnockoutPlayerByUsListener().removeResultHandler(bind(&listener, &Listener::onKnockoutUserByUs));
}

void TourneyService::addSnGStatusHandler(const StatusHandler& handler) {
    game->sngStatusListener().addResultHandler(handler).execute();
}
void TourneyService::removeSnGStatusHandler(const StatusHandler& handler) {
    game->sngStatusListener().removeResultHandler(handler);
}

void TourneyService::validateRegistrationSnG(
    const Text& targetUserId, const connection::Responder<table::TourneyValidateContract>& responder,
    double timeOut) {
    game->validateRegistrationSitNGo(targetUserId).addResponder(responder).timeOut(timeOut).execute();
}

void TourneyService::addGameNotificationHandler() {
    game->gameNotificationListener()
        .addResultHandler(bind(this, &TourneyService::onGameNotification))
        .execute();
}
void TourneyService::removeOnGameNotification() {
    game->gameNotificationListener().destroy();
}

void TourneyService::onGameNotification(const table::TourneyNotificationContract* news) {
    if (!news) return;
    const int tableId = toInt32(news->tableId);
    if (registration->isTourneyAvailable() && registration->tableId() == tableId) return;
    if (notifications->getNotification<NotificationOnGameTourney>(tableId)) return;
    commands->run<PrepareOnTourneyNotificationCommand>(*news);
}

void TourneyService::addUserFinishTourneyListener() {
    user->sngUserFinishTourneyListener()
        .addResultHandler(bind(this, &TourneyService::onUserFinish))
        .fromCache(true)
        .execute();
}
void TourneyService::removeUserFinishTourneyListener() {
    user->sngUserFinishTourneyListener().removeResultHandler(bind(this, &TourneyService::onUserFinish));
}

void TourneyService::onUserFinish(const table::FinishTourneyContract* finish) {
    if (!finish) return logger->error("invalid user finish tourney contract: {0}", Any());
    const table::FinishTourneyContract shown = *finish;
    removeUserFinishTourneyListener();
    logger->debug("finish: {0}", shown);
    finishWindow->open(shown);
}

} // namespace poker::tourney
