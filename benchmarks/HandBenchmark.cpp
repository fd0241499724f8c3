#include <benchmark/benchmark.h>

#include <memory>

#include "Rounds.h"
#include "support/RandomPlay.h"

namespace poker::server {
namespace {

// Whole hands at all kinds of tables, each followed by a count of all chips. Arguments: Omaha, seats.
void playHands(benchmark::State& state) {
    RandomPlay play({.isOmaha = state.range(0) != 0, .smallBlind = 25}, static_cast<int>(state.range(1)), 1);
    const Chips chips = play.chips();
    for (auto _ : state) {
        play.playHand();
        if (play.chips() != chips) state.SkipWithError("chips are lost or made");
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(playHands)->ArgsProduct({{0, 1}, {2, 5, 9}})->Iterations(rounds(200'000));

} // namespace
} // namespace poker::server
