#pragma once

#include "game/PokerPlayerModel.h"

namespace poker::game {

// A seat has changed.
class PlaceEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<PlaceEvent> ON_RESERVED{"on_reserved"};
    static constexpr EventName<PlaceEvent> ON_TAKE{"on_take"};
    static constexpr EventName<PlaceEvent, Text> ON_FREE{"on_free"}; // who left
    static constexpr EventName<PlaceEvent, bool> ON_UPDATE_DEALER{
        "on_update_dealer"}; // whether the button lies here
};

// A seat: free, reserved by a player who is buying in, or taken.
class PlaceModel final : public EventDispatcher {
public:
    explicit PlaceModel(int index) : index_(index) {}

    int index() const noexcept { return index_; }
    const Ref<PokerPlayerModel>& pokerPlayerModel() const noexcept { return player_; }
    bool isBusy() const noexcept { return static_cast<bool>(player_); }
    bool isFree() const noexcept { return !player_; }
    bool isDealer() const noexcept { return isDealer_; }
    void setDealer(bool isDealer);

    // Taken with the player's next change of status.
    void reserved(const Ref<PokerPlayerModel>& player);
    void take(const Ref<PokerPlayerModel>& player);
    // Throws an Error when nobody is here.
    void free();
    void destroy();

private:
    void release();
    void onStatus();

    int index_;
    bool isDealer_ = false;
    Ref<PokerPlayerModel> player_;
};

// The seats round the table.
class PlacesModel final : public Object {
public:
    static constexpr bool isValidTablePlacesCount(int count) {
        return count == 2 || count == 5 || count == 9;
    }
    static constexpr bool isValidPlaceIndex(int index) { return index >= 0 && index <= 8; }

    void init(int placesCount);
    int placesCount() const noexcept { return static_cast<int>(places_.size()); }
    int busyPlacesCount() const;
    int freePlacesCount() const { return placesCount() - busyPlacesCount(); }
    bool hasPlace(int index) const noexcept { return index >= 0 && index < placesCount(); }
    // Throws an Error when the table has no such seat.
    const Ref<PlaceModel>& getPlaceByIndex(int index) const;
    // The first one; none when all are busy.
    Ref<PlaceModel> getRandomFreePlace() const;

    // To his seat; reserves it when that is the player's status.
    void addPlayer(const Ref<PokerPlayerModel>& player);
    void getPlayerOffSeat(const PokerPlayerModel& player);
    void updateDealer(int dealerIndex);

    // With the seat and the player's global user id. They hear before the seat's own listeners.
    Signal<int, const Text&> placeReserved;
    Signal<int, const Text&> placeTaken;
    Signal<int, const Text&> placeFreed;

    // For the next hand.
    void clear() { updateDealer(-1); }
    void destroy();

private:
    Inject<ILogger> logger;
    std::vector<Ref<PlaceModel>> places_;
};

} // namespace poker::game
