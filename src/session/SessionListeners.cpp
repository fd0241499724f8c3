#include "session/SessionListeners.h"

#include "connection/ConnectionService.h"
#include "connection/providers/PokerUserProvider.h"
#include "session/popups/ISessionPopups.h"
#include "session/sequences/ServerReconnectCommand.h"
#include "table/IDeactivateGameListener.h"
#include "video/ITableVideoService.h"

namespace poker::session {

using connection::ServerEvent;

namespace {
connection::PokerUserProvider& provider(const connection::ConnectionService& connection) {
    const auto found = connection.getProvider<connection::PokerUserProvider>();
    if (!found) throw Error("The session's listeners start before the server is connected");
    return *found;
}
} // namespace

void DestroySessionListener::start() {
    isPlayedElsewhere_ = false;
    provider(*connection)
        .invalidSessionListener()
        .addResultHandler(bind(this, &DestroySessionListener::onInvalidSession))
        .execute();
}
void DestroySessionListener::stop() {
    provider(*connection)
        .invalidSessionListener()
        .removeResultHandler(bind(this, &DestroySessionListener::onInvalidSession));
}
void DestroySessionListener::onInvalidSession(const connection::ErrorMessageContract* message) {
    stop();
    isPlayedElsewhere_ = true;
    logger->warn("Destroy session: {0}", message ? message->message : Text());
    video->destroy();
    deactivation->stop();
    ServerReconnectCommand::giveUp(*events, *bus);
    bus->raise(ServerEvent::DESTROY_SESSION);
}

void GameBanListener::start() {
    provider(*connection)
        .userBannedListener()
        .addResultHandler(bind(this, &GameBanListener::onUserBanned))
        .execute();
}
void GameBanListener::stop() {
    provider(*connection)
        .userBannedListener()
        .removeResultHandler(bind(this, &GameBanListener::onUserBanned));
}
void GameBanListener::onUserBanned(const connection::UserGameBannedContract* ban) {
    stop();
    const connection::UserGameBannedContract shown = ban ? *ban : connection::UserGameBannedContract();
    logger->warn("on user banned, {0}", shown);
    videoBans->bannedForGame();
    ServerReconnectCommand::giveUp(*events, *bus);
    if (popups) popups->showGameBan(shown);
}

void TechnicalWorksListener::start() {
    provider(*connection)
        .technicalWorksListener()
        .addResultHandler(bind(this, &TechnicalWorksListener::onTechnicalWorks))
        .execute();
}
void TechnicalWorksListener::stop() {
    provider(*connection)
        .technicalWorksListener()
        .removeResultHandler(bind(this, &TechnicalWorksListener::onTechnicalWorks));
}
void TechnicalWorksListener::onTechnicalWorks(const Json* body) {
    stop();
    logger->warn("Technical works: {0}", body ? toJson(*body) : "");
    if (popups) popups->showTechnicalWorks();
}

void SessionListeners::startVideoBans() {
    videoBans->start();
}

} // namespace poker::session
