#include "lobby/preview/LobbyGameViewMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/flow/Endings.h"
#include "lobby/preview/LobbyGameService.h"
#include "lobby/preview/LobbyPlaceView.h"
#include "lobby/preview/LobbyPokerGameModel.h"
#include "lobby/preview/LobbyPreview.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPromptManager.h"
#include "table/EnterGameTablePayload.h"

namespace poker::lobby {

namespace {
constexpr int TABLES = 15;
constexpr int NO_SEAT = -1;
} // namespace

void LobbyGameViewMediator::initialize() {
    view->listen(LobbyGameView::LEFT_BUTTON_TRIGGERED, this, [this] { show(tables->getPrevTableId()); });
    view->listen(LobbyGameView::RIGHT_BUTTON_TRIGGERED, this, [this] { show(tables->getNextTableId()); });
    view->listen(LobbyGameView::PLAY_BUTTON_TRIGGERED, this, [this] { enter(NO_SEAT); });
    view->listen(LobbyPlaceView::SIT_BUTTON_TRIGGERED, this, [this](int seatIndex, DisplayEvent& event) {
        event.stopPropagation();
        enter(seatIndex);
    });
    // What was asked before is lost; nobody needs to read of it while he waits for the connection.
    game::onSessionBreak(*bus, this, [this] { showLoading(); });
    bus->listen(foundation::ApplicationEvent::RECONNECT_COMPLETE, this, [this] {
        tables->unSubscribeOnUpdate();
        load();
    });
    load();
}

void LobbyGameViewMediator::destroy() {
    tables->unSubscribeOnUpdate();
    commands->run<DestroyCurrentLobbyPokerGameCommand>();
}

void LobbyGameViewMediator::showLoading() {
    shown_.renew();
    game_ = nullptr;
    view->clear();
    view->setArrowsEnabled(false);
    view->setShowLoadingBar(true);
}

void LobbyGameViewMediator::load() {
    showLoading();
    const auto onError = [this](const Ref<Error>& error) {
        logger->warn("tables of the lobby: {0}", error->text());
        onFailed("popups.quickGame.tables.loadError", false);
    };
    tables->getTables(user->currencies().amountOf(player::CurrencyType::CHIPS), TABLES, false)
        .then(shown_.bind([this] {
            logger->debug("tables: {0}", tables->tablesCount());
            tables->subscribeOnUpdate();
            if (tables->tablesCount() == 0) return onFailed("popups.quickGame.tables.loadError", false);
            show(tables->getCurrentTable());
        }),
              shown_.bind(onError));
}

void LobbyGameViewMediator::show(int tableId) {
    showLoading();
    const auto opening = make<EnterLobbyPokerGameCommand::Opening>();
    opening->promise().then(shown_.bind(&LobbyGameViewMediator::onOpened),
                            shown_.bind([this] { onFailed("Errors.tableLoadError", true); }));
    commands->run<EnterLobbyPokerGameCommand>(table::EnterGameTablePayload::withTableID(tableId), opening);
}

void LobbyGameViewMediator::onOpened(const Ref<LobbyPokerGameModel>& game) {
    if (!game->metaTable) {
        logger->error("no layout for a table with {0} seats", game->places().placesCount());
        return onFailed("Errors.tableLoadError", true);
    }
    game_ = game;
    const auto count = [this](int, const Text&) {
        view->updateCountPlayers(game_->countPokerPlayersWithOutMePlayer(), game_->places().placesCount());
    };
    shown_.listen(game->places().placeTaken, count);
    shown_.listen(game->places().placeFreed, count);
    view->setShowLoadingBar(false);
    view->setArrowsEnabled(true);
    view->setPokerGame(*game);
}

void LobbyGameViewMediator::onFailed(const char* reason, bool canPage) {
    view->setShowLoadingBar(false);
    view->setArrowsEnabled(canPage);
    prompts->showPrompt(phrase(reason), popup::PromptIcon::ERROR);
}

void LobbyGameViewMediator::enter(int seatIndex) {
    if (game_) tables->enterGame(game_->table().id(), seatIndex);
}

} // namespace poker::lobby
