#pragma once

#include <cstdint>
#include <string>

namespace poker::cards {

// How the card values of the wire (suit × 13 + rank) are written.
struct CardsUtil {
    static std::string getCardSuit(int value) {
        static constexpr const char* SUITS[] = {"♣", "♦", "♥", "♠"};
        return value >= 0 && value < 52 ? SUITS[value / 13] : "";
    }
    static std::string getCardWeight(int value) {
        static constexpr const char* COURT[] = {"J", "Q", "K", "A"};
        const int rank = value % 13;
        return rank >= 9 ? COURT[rank - 9] : std::to_string(rank + 2);
    }
    static std::uint32_t getCardColor(int value) { return value >= 13 && value <= 38 ? 0xFF0000 : 0; }
};

} // namespace poker::cards
