#include "game/view/chips/ChipsContainerMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/view/MetaTable.h"
#include "table/GameEvent.h"

namespace poker::game {

using foundation::ApplicationEvent;
using table::GameEvent;

void ChipsContainerMediator::initialize() {
    rememberedEvents->listen(ApplicationEvent::CREATE_GAME, this, &ChipsContainerMediator::onCreateGame);
}

// The next game gets a scene of its own.
void ChipsContainerMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    if (game_) return;
    game_ = game;
    const Point croupier = game->metaTable->measures.croupierPoint();
    for (const PlaceMeta& place : game->metaTable->placesMeta) {
        const auto index = static_cast<int>(seats_.size());
        const auto stack = make<StackOfChips>();
        seats_.push_back({stack, make<BetBehaviour>(view, stack, place.position, place.bet, index),
                          make<CollectBehaviour>(view, stack, croupier),
                          make<TipsBehaviour>(view, place.position, croupier)});
        showBet(index, false);
    }
    followPlayers();
    game->places().placeTaken.add(bind(this, [this](int seat, const Text&) {
        followPlayers();
        showBet(seat, false);
    }));
    game->listen(PokerGameEvent::COLLECT_BETS, this, &ChipsContainerMediator::collectBets);
    game->listen(PokerGameEvent::AFTER_GAME, this, &ChipsContainerMediator::clearBets);
    // The end of the hand before may be lost. The blinds are out already.
    game->listen(PokerGameEvent::BEFORE_GAME, this, &ChipsContainerMediator::clearOldBets);
    bus->listen(GameEvent::SEND_TIPS, this, &ChipsContainerMediator::onTip);
}

void ChipsContainerMediator::followPlayers() {
    players_.renew();
    for (int seat = 0; seat < game_->places().placesCount(); ++seat) {
        const Ref<PokerPlayerModel>& player = game_->places().getPlaceByIndex(seat)->pokerPlayerModel();
        if (player)
            players_.listen(*player, PokerPlayerEvent::UPDATE_BET, [this, seat] { showBet(seat, true); });
    }
}

bool ChipsContainerMediator::hasBet(int seat) const {
    const Ref<PokerPlayerModel>& player = game_->places().getPlaceByIndex(seat)->pokerPlayerModel();
    return player && player->bet() > 0;
}

void ChipsContainerMediator::showBet(int seat, bool animate) {
    if (!hasBet(seat)) return;
    const double amount = game_->places().getPlaceByIndex(seat)->pokerPlayerModel()->bet();
    seats_.at(seat).bet->bet(amount, animate);
}

void ChipsContainerMediator::collectBets() {
    for (const Seat& seat : seats_)
        seat.collect->collect();
}

void ChipsContainerMediator::clearBets() {
    for (const Seat& seat : seats_)
        seat.stack->clear();
}

void ChipsContainerMediator::clearOldBets() {
    for (std::size_t i = 0; i < seats_.size(); ++i) {
        if (!hasBet(static_cast<int>(i))) seats_[i].stack->clear();
    }
}

void ChipsContainerMediator::onTip(const DealerTip& tip) {
    if (game_->places().hasPlace(tip.index)) seats_.at(tip.index).tips->tips(game_->table().minBlind());
}

} // namespace poker::game
