#include "game/view/TableViewMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/view/MetaTable.h"
#include "player/user/UserService.h"
#include "tourney/TourneyTableModel.h"

namespace poker::game {

using foundation::ApplicationEvent;
using table::TableEventType;

namespace {
constexpr const char* REGISTRATION_FINISH = "REGISTRATION_FINISH";
}

void TableViewMediator::initialize() {
    view->listen(TableViewEvent::ON_SHOW_GAME, this, &TableViewMediator::onShowGame);
}

void TableViewMediator::onShowGame() {
    rememberedEvents->listen(ApplicationEvent::CREATE_GAME, this, &TableViewMediator::onCreateGame);
}

// The next game gets a scene of its own.
void TableViewMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    if (game_) return;
    game_ = game;
    view->init(*game->metaTable, tables->measures());
    view->info().setName(game->table().name());
    showBlinds();

    const auto wait = bind(this, &TableViewMediator::updateWaiting);
    game->listen(TableEventType::UPDATE_BLINDS, this, &TableViewMediator::showBlinds);
    game->listen(TableEventType::UPDATE_STATUS, wait);
    game->listen(PokerGameModel::ROUND_START, wait);
    game->listen(PokerGameModel::END_GAME, wait);
    game->places().placeTaken.add(wait);
    game->places().placeFreed.add(wait);
}

void TableViewMediator::showBlinds() {
    const int minBlind = game_->table().minBlind();
    view->info().setBlinds(minBlind, 2 * minBlind);
}

void TableViewMediator::updateWaiting() {
    if (!isWaitingForOpponent()) return view->info().hideWaiting();
    view->info().showWaiting(game_->table().isTourney() ? phrase("view.waitForOpponent.tourneyPromo", 2)
                                                        : phrase("view.waitForOpponent.simplePromo", 1));
}

bool TableViewMediator::isWaitingForOpponent() const {
    if (!game_->isGameValid() || !game_->mePokerPlayerIsSitting()) return false;
    if (game_->table().isTourney()) return game_->tourney().status() == REGISTRATION_FINISH;
    return !game_->players().anotherPlayerSitting();
}

} // namespace poker::game
