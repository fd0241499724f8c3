#include "game/view/seats/BasePlaceViewMediator.h"

namespace poker::game {

// The next table gets seats of its own.
void BasePlaceViewMediator::onCreatePokerGameHandler(const Ref<PokerGameModel>& game) {
    if (game_) return;
    game_ = game;
    initPokerGameModel();
    initPlaceModel();
}

void BasePlaceViewMediator::initPlaceModel() {
    if (index() < 0) throw ArgumentError("Index is invalid: " + std::to_string(index()));
    place_ = game_->places().getPlaceByIndex(index());
    place_->listen(PlaceEvent::ON_RESERVED, this, [this] { onPlaceReserved(); });
    place_->listen(PlaceEvent::ON_TAKE, this, [this] { onTakePlace(); });
    place_->listen(PlaceEvent::ON_FREE, this, [this](const Text&) { onFreePlace(); });
    place_->listen(PlaceEvent::ON_UPDATE_DEALER, this, [this](bool) { updateDealer(); });
    if (place_->isFree()) return;
    if (place_->pokerPlayerModel()->status() == PokerPlayerStatus::RESERVED) {
        onPlaceReserved();
    } else {
        onTakePlace();
    }
}

void BasePlaceViewMediator::bindPlayer() {
    const Ref<PokerPlayerModel> player = place_->pokerPlayerModel();
    if (!player || player == player_) return;
    clearPlayer();
    player_ = player;
    initPlayer();
}

void BasePlaceViewMediator::clearPlayer() {
    playerEvents_.renew();
    player_ = nullptr;
}

} // namespace poker::game
