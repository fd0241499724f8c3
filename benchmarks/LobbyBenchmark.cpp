/*
 * Plays the program by touches, from the lobby to a table and back, and reports the memory in use
 * after 10 and after 200 trips. The first ten let one-time loading settle, so growth between the
 * two figures points to memory kept per trip.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "Rounds.h"
#include "support/PlayedProgram.h"

namespace poker {
namespace {

// To a table and home again, by touches.
void memoryAfterLobbies(benchmark::State& state) {
    for (auto _ : state) {
        PlayedProgram game;
        game.signIn();
        const auto goHome = [&] { // also past windows that open by themselves
            while (!game.find("play_now_type")) {
                game.pressKey(SDLK_ESCAPE);
                game.pass(0.5);
            }
        };
        for (int i = 1; i <= rounds(200); ++i) {
            goHome();
            game.tap("play_now_type");
            game.await("popups.buyIn.actionButton.play");
            goHome();
            if (i == 10 || i == 200)
                state.counters["MB after " + std::to_string(i)] = static_cast<double>(bytesInUse()) / 1e6;
        }
    }
}
BENCHMARK(memoryAfterLobbies)->Iterations(1)->Unit(benchmark::kSecond)->UseRealTime();

} // namespace
} // namespace poker
