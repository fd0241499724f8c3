#include <gmock/gmock.h>

#include <chrono>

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

} // namespace
} // namespace poker::server
