#pragma once

#include <string>

namespace poker::cards {

struct Rank {
    enum : int { TWO, THREE, FOUR, FIVE, SIX, SEVEN, EIGHT, NINE, TEN, JACK, QUEEN, KING, ACE };
    static constexpr bool isValid(int value) { return value >= TWO && value <= ACE; }
};

// A card by its value: clubs, diamonds, hearts, spades, each from the two (0, 13, …) to the ace.
struct CardModel {
    static constexpr int EMPTY = -1; // lies face down, or is not known here
    static constexpr int QUALITY_RATIO = 13;

    int value = EMPTY;
    int suit = EMPTY;
    int quality = EMPTY; // a Rank

    constexpr CardModel() = default;
    constexpr explicit CardModel(int card)
        : value(card), suit(card / QUALITY_RATIO), quality(card % QUALITY_RATIO) {}

    static constexpr bool isOpen(int value) { return value >= 0 && value < 4 * QUALITY_RATIO; }

    unsigned color() const { return value >= 13 && value <= 38 ? 0xFF0000 : 0; }
    std::string suitString() const { return getSuitString(suit); }
    std::string qualityString() const { return getQualityString(quality); }
    std::string toString() const; // "10♥"

    static std::string getSuitString(int suit);
    static std::string getQualityString(int rank);
    // The names of the pictures of suit and rank.
    static std::string getSuitPicture(int suit);
    static std::string getQualityPicture(int rank);
};

} // namespace poker::cards
