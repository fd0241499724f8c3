#include "game/PlacesModel.h"

#include <algorithm>

namespace poker::game {

void PlaceModel::reserved(const Ref<PokerPlayerModel>& player) {
    if (!player) throw ArgumentError("pokerPlayerModel is not valid");
    release();
    player_ = player;
    player->listen(PokerPlayerEvent::UPDATE_STATUS, this, &PlaceModel::onStatus);
    raise(PlaceEvent::ON_RESERVED);
}

void PlaceModel::onStatus() {
    take(Ref<PokerPlayerModel>(player_));
}

void PlaceModel::take(const Ref<PokerPlayerModel>& player) {
    if (!player) throw ArgumentError("pokerPlayerModel is not valid");
    if (player_ && player_ != player) release();
    player_ = player;
    player->unlisten(PokerPlayerEvent::UPDATE_STATUS, this, &PlaceModel::onStatus);
    player->setSitting(true);
    if (player_ == player) raise(PlaceEvent::ON_TAKE); // unless somebody has closed the table meanwhile
}

void PlaceModel::free() {
    if (isFree()) throw Error("This place is free: " + std::to_string(index_));
    const Text id = player_->globalUserId();
    release();
    raise(PlaceEvent::ON_FREE, id);
}

void PlaceModel::release() {
    const Ref<PokerPlayerModel> player = player_;
    if (!player) return;
    player->unlisten(PokerPlayerEvent::UPDATE_STATUS, this, &PlaceModel::onStatus);
    player->setSitting(false);
    player_ = nullptr;
}

void PlaceModel::setDealer(bool isDealer) {
    if (isDealer_ == isDealer) return;
    isDealer_ = isDealer;
    raise(PlaceEvent::ON_UPDATE_DEALER, isDealer);
}

void PlaceModel::destroy() {
    isDealer_ = false;
    unlistenAll();
    release();
}

void PlacesModel::init(int placesCount) {
    for (int index = 0; index < placesCount; ++index) {
        const auto place = make<PlaceModel>(index);
        const auto player = [place = place.get()] { return place->pokerPlayerModel()->globalUserId(); };
        place->listen(PlaceEvent::ON_RESERVED, this,
                      [this, index, player] { placeReserved.dispatch(index, player()); });
        place->listen(PlaceEvent::ON_TAKE, this,
                      [this, index, player] { placeTaken.dispatch(index, player()); });
        place->listen(PlaceEvent::ON_FREE, this,
                      [this, index](const Text& globalUserId) { placeFreed.dispatch(index, globalUserId); });
        places_.push_back(place);
    }
}

int PlacesModel::busyPlacesCount() const {
    return static_cast<int>(
        std::count_if(places_.begin(), places_.end(), [](const auto& place) { return place->isBusy(); }));
}

const Ref<PlaceModel>& PlacesModel::getPlaceByIndex(int index) const {
    if (hasPlace(index)) return places_[static_cast<std::size_t>(index)];
    throw Error("Index is invalid: " + std::to_string(index) + ", placesCount " +
                std::to_string(placesCount()));
}

Ref<PlaceModel> PlacesModel::getRandomFreePlace() const {
    const auto found =
        std::find_if(places_.begin(), places_.end(), [](const auto& place) { return place->isFree(); });
    return found == places_.end() ? Ref<PlaceModel>() : *found;
}

void PlacesModel::addPlayer(const Ref<PokerPlayerModel>& player) {
    const Ref<PlaceModel> place = getPlaceByIndex(player->index());
    if (player->status() == PokerPlayerStatus::RESERVED) {
        logger->info("reserved: {0}, index: {1}", player->globalUserId(), player->index());
        place->reserved(player);
    } else {
        logger->info("take: {0}, index: {1}", player->globalUserId(), player->index());
        place->take(player);
    }
}

void PlacesModel::getPlayerOffSeat(const PokerPlayerModel& player) {
    const Ref<PlaceModel> place = getPlaceByIndex(player.index());
    if (place->isBusy()) place->free();
}

void PlacesModel::updateDealer(int dealerIndex) {
    for (const Ref<PlaceModel>& place : std::vector(places_))
        place->setDealer(place->index() == dealerIndex);
}

void PlacesModel::destroy() {
    placeReserved.removeAll();
    placeTaken.removeAll();
    placeFreed.removeAll();
    for (const Ref<PlaceModel>& place : std::exchange(places_, {}))
        place->destroy();
}

} // namespace poker::game
