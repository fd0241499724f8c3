#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <vector>

// The same as Combination, found step by step: slow, but easy to follow.
namespace poker::cards {

struct PlainWalk {
    int type = 10;
    unsigned main = 0, kickers = 0; // ranks; the two is bit 1, the ace bit 13 and, below the two, bit 0
    std::vector<int> comboCards, handCards;

    explicit PlainWalk(std::vector<int> cards) : cards_(std::move(cards)) {
        for (const int card : cards_) {
            ++count_[card % 13];
            suits_[card / 13] |= 2U << card % 13 | (card % 13 == 12 ? 1 : 0);
        }
        findType();
        findComboCards();
        findHandCards();
    }

    // Negative when a is the better one.
    static int compare(const PlainWalk& a, const PlainWalk& b) {
        if (a.type != b.type) return a.type - b.type;
        return static_cast<int>(a.main != b.main ? b.main - a.main : b.kickers - a.kickers);
    }

private:
    static unsigned highestRun(unsigned mask) {
        unsigned found = 0;
        for (unsigned run = 31; run < 1U << 14; run <<= 1) {
            if ((mask & run) == run) found = run;
        }
        return found;
    }
    static unsigned highest(unsigned mask, int count) {
        unsigned found = 0;
        for (int bit = 13; bit > 0 && count > 0; --bit) {
            if (mask >> bit & 1) found |= 1U << bit, --count;
        }
        return found;
    }
    unsigned ranksWith(int count) const {
        unsigned ranks = 0;
        for (int rank = 0; rank < 13; ++rank) {
            if (count_[rank] >= count) ranks |= 2U << rank;
        }
        return ranks;
    }

    void findType() {
        const unsigned four = highest(ranksWith(4), 1), three = highest(ranksWith(3), 1);
        const unsigned pairs = ranksWith(2), all = ranksWith(1);
        for (int suit = 0; suit < 4; ++suit) {
            if (std::popcount(suits_[suit] & 0xFFFE) >= 5) flushSuit_ = suit;
        }
        const unsigned flush = flushSuit_ < 0 ? 0 : suits_[flushSuit_];
        const unsigned straight = highestRun(suits_[0] | suits_[1] | suits_[2] | suits_[3]);
        if (const unsigned run = highestRun(flush)) {
            is(run >> 12 == 3 ? 1 : 2, run);
        } else if (four) {
            is(3, four, highest(all & ~four, 1));
        } else if (three && pairs != three) {
            is(4, three, highest(pairs & ~three, 1));
        } else if (flush) {
            is(5, highest(flush, 5));
        } else if (straight) {
            is(6, straight);
        } else if (three) {
            is(7, three, highest(all & ~three, 2));
        } else if (std::popcount(pairs) > 1) {
            const unsigned two = highest(pairs, 2);
            is(8, two, highest(all & ~two, 1));
        } else if (pairs) {
            is(9, pairs, highest(all & ~pairs, 3));
        } else {
            is(10, highest(all, 5));
        }
    }
    void is(int number, unsigned mainRanks, unsigned kickerRanks = 0) {
        type = number;
        main = mainRanks;
        kickers = kickerRanks;
    }

    void findComboCards() {
        unsigned open = main;
        int ofPair = 0;
        for (const int card : cards_) {
            const unsigned bit = 2U << card % 13;
            const bool lowAce = card % 13 == 12 && open & 1;
            bool taken = false;
            switch (type) {
                case 1:
                case 2:
                case 5: taken = card / 13 == flushSuit_ && (main & bit || lowAce); break;
                case 6:
                    taken = open & bit || lowAce;
                    open &= ~(open & bit ? bit : lowAce ? 1 : 0);
                    break;
                case 4: taken = main & bit || (kickers & bit && ofPair++ < 2); break;
                case 10: break;
                default: taken = main & bit;
            }
            if (taken) comboCards.push_back(card);
        }
        if (comboCards.empty()) comboCards.push_back(highestCard());
    }
    void findHandCards() {
        handCards = comboCards;
        while (handCards.size() < 5 && handCards.size() < cards_.size())
            handCards.push_back(highestCard());
    }
    // Of those that the hand doesn't have yet; the first of equal ones.
    int highestCard() const {
        int found = -1;
        for (const int card : cards_) {
            const bool used = std::find(handCards.begin(), handCards.end(), card) != handCards.end();
            if (!used && (found < 0 || card % 13 > found % 13)) found = card;
        }
        return found;
    }

    std::vector<int> cards_;
    std::array<int, 13> count_{};
    std::array<unsigned, 4> suits_{};
    int flushSuit_ = -1;
};

} // namespace poker::cards
