#pragma once

#include <string>

#include "player/Belongings.h"

namespace poker::player {

// The game server's currencies.
struct CurrencyType {
    static constexpr int CHIPS = 0;
    static constexpr int CHIPS_TOURNEY = 2;
    static constexpr int COINS = 3;
    static constexpr int VIDEO_TOURNEY = 4; // has a number, but is no currency any more
    static constexpr int SMS = 5;           // messages
    static constexpr int RESPECTS = 6;
    static constexpr int VIP = 7;

    static bool isValid(int type);
    // "null" for anything else.
    static std::string currencyToString(int type);
};

// An amount of one currency. The one in a player's balance changes in place.
class Currency final : public Object {
public:
    Currency(int currencyId, double value) : id(currencyId), amount(value) {}

    const int id;
    double amount;

    std::string toString() const;
};

// None when there is no such currency among them.
Ref<Currency> currencyById(const Currencies& currencies, int id);

} // namespace poker::player
