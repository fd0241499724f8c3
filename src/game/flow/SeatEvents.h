#pragma once

#include "kernel/Object.h"

namespace poker::game {

class PokerGameModel;

// The chips that a player brings to a seat. The steps of one seating share it.
struct TakePlacePayload : Object {
    double buyInAmount = 0; // 0: not chosen yet
    bool isRefused = false; // by the server
};

// What "on_take_place" and "on_restore_reserved_place" carry.
struct TakePlace {
    int placeIndex = -1;
    Ref<PokerGameModel> pokerGameModel;
    Ref<TakePlacePayload> takePlacePayload; // none: the player is asked
};

// What "on_buy_in" carries: the player's answer to the buy-in popup.
struct BuyIn {
    double amount = 0; // 0: he declines
};

} // namespace poker::game
