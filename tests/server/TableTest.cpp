#include <gmock/gmock.h>

#include <numeric>

#include "support/RandomPlay.h"

namespace poker::server {
namespace {

TEST(TableTest, NoChipIsLostOrMade) {
    std::vector<std::unique_ptr<RandomPlay>> tables;
    for (const bool isOmaha : {false, true}) {
        for (const int seats : {2, 5, 9})
            tables.push_back(
                std::make_unique<RandomPlay>(Stakes{isOmaha, seats == 5 ? 25 : 50}, seats, seats));
    }
    for (int hand = 0; hand < 50000; ++hand) {
        for (const auto& play : tables) {
            const Chips before = play->chips();
            play->playHand();
            ASSERT_EQ(play->chips(), before)
                << "hand " << hand << " with " << play->table.seatCount() << " seats";
        }
    }
}

// Every place is given once, from the last to the first, whoever moves, is away or gives up.
TEST(TableTest, ATourneyIsPlayedToItsLastChip) {
    for (int seed = 0; seed < 2000; ++seed) {
        const int seats = std::array{2, 5, 9}[static_cast<std::size_t>(seed % 3)];
        const int tables = 1 + seed / 3 % 3;
        const int finalists = seed % 7 == 0 ? (seats * tables + 1) / 2 : 1;
        RandomTourney play({seed % 2 == 0, 50}, seats, tables, finalists, static_cast<std::uint64_t>(seed));
        const Chips all = play.chips();
        for (int hand = 0; !play.isOver(); ++hand) {
            ASSERT_LT(hand, 10000) << "tourney " << seed << " doesn't end";
            play.playHand();
            ASSERT_EQ(play.chips(), all) << "tourney " << seed << ", hand " << hand;
        }
        if (finalists == 1) {
            for (int i = 1; i < tables; ++i)
                EXPECT_EQ(play.table(i).playerCount(), 0) << "tourney " << seed << " ends at its first table";
        }
        play.end();
        std::vector<int> places(static_cast<std::size_t>(seats * tables));
        std::iota(places.rbegin(), places.rend(), 1);
        ASSERT_EQ(play.places, places) << "tourney " << seed;
    }
}

} // namespace
} // namespace poker::server
