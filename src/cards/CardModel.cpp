#include "cards/CardModel.h"

namespace poker::cards {

std::string CardModel::toString() const {
    return value == EMPTY ? "-1" : qualityString() + suitString();
}

std::string CardModel::getSuitString(int suit) {
    static constexpr const char* SUITS[] = {"♣", "♦", "♥", "♠"};
    return suit >= 0 && suit < 4 ? SUITS[suit] : "";
}

std::string CardModel::getQualityString(int rank) {
    static constexpr const char* COURT[] = {"J", "Q", "K", "A"};
    return rank >= Rank::JACK && rank <= Rank::ACE ? COURT[rank - Rank::JACK] : std::to_string(rank + 2);
}

std::string CardModel::getSuitPicture(int suit) {
    static constexpr const char* SUITS[] = {"clubs", "diamonds", "hearts", "peaks"};
    return std::string("cards_") + SUITS[suit];
}

std::string CardModel::getQualityPicture(int rank) {
    std::string name = getQualityString(rank);
    for (char& letter : name)
        letter = static_cast<char>(std::tolower(letter));
    return "cards_font_" + name;
}

} // namespace poker::cards
