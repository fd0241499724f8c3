#include "hands/PlayedTable.h"

namespace poker::gallery {

const std::vector<RecordedHand>& recordedHands() {
    static const std::vector<RecordedHand> all{
        // Raises, folds, an uncalled bet; four pots, one of them split; cards are shown and mucked.
        {.name = "nine",
         .stacks = {200, 100, 60, 150, 40, 200, 80, 120, 200},
         .cards = 21,
         .moves = "f 300 c a c a f f c a f c   c 3000 c   c c   c a f   m"},
        // Stacks of billions.
        {.name = "omaha",
         .seats = 5,
         .smallBlind = 25'000'000,
         .stacks = {200, 40, 120, 80, 160},
         .cards = 59,
         .moves = "c 150000000 c c c c   c 500000000 a c f c c   c c c   c 1500000000 a f c   m",
         .isOmaha = true},
        // They share the pot.
        {.name = "two",
         .seats = 2,
         .stacks = {100, 60},
         .cards = 10,
         .moves = "300 c   c 400 c   c c   c a c"},
        // The player arms a key, bets by presets and the slider, loses, and may show his cards.
        {.name = "own-turn",
         .seats = 5,
         .stacks = {150, 80, 40, 100, 60},
         .cards = 5,
         .moves = "c ^25 c f f c   +1 c 300 c 1/2 f c   c ALL c   s",
         .me = 2},
        // The same with all the digits that the keys have to show.
        {.name = "billions",
         .seats = 5,
         .smallBlind = 25'000'000,
         .stacks = {200, 200, 199, 200, 200},
         .cards = 5,
         .moves = "c ^25 c f f c   c c 150000000 +1 c   c 1/2 c c   c ALL c f",
         .me = 2},
        {.name = "late",
         .stacks = {200, 100, 60, 150, 40, 200, 80, 120, 200},
         .cards = 21,
         .moves = "f 300 c a c a f f c a f c   c 3000 c   c c   c a f   m",
         .comesAfter = 20},
        {.name = "video",
         .stacks = {200, 100, 60, 150, 40, 200, 80, 120, 200},
         .cards = 21,
         .moves = "f 300 c a c a f f c a f c   c 3000 c   c c   c a f   m",
         .isOmaha = true,
         .isVideo = true,
         .isVIP = true},
    };
    return all;
}

} // namespace poker::gallery
