#pragma once

#include <array>
#include <numeric>
#include <random>
#include <utility>

namespace poker::server {

// The same seed deals the same cards.
class Deck {
public:
    explicit Deck(std::uint64_t seed) : random_(seed) { std::iota(cards_.begin(), cards_.end(), 0); }

    void shuffle() { dealt_ = 0; }
    int deal() {
        std::swap(cards_[dealt_], cards_[dealt_ + random_() % (cards_.size() - dealt_)]);
        return cards_[dealt_++];
    }

private:
    std::array<int, 52> cards_;
    std::size_t dealt_ = 0;
    std::mt19937_64 random_;
};

} // namespace poker::server
