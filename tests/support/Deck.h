#pragma once

#include <array>
#include <numeric>
#include <random>
#include <span>

namespace poker::cards {

// Deals the same random cards in every run.
class Deck {
public:
    Deck() { std::iota(cards_.begin(), cards_.end(), 0); }
    // From a full deck, shuffled anew.
    std::span<const int> deal(std::size_t count) {
        for (std::size_t i = 0; i < count; ++i)
            std::swap(cards_[i], cards_[i + random_() % (cards_.size() - i)]);
        return std::span(cards_).first(count);
    }

private:
    std::array<int, 52> cards_;
    std::mt19937 random_{7};
};

} // namespace poker::cards
