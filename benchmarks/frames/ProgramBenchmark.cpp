#include <benchmark/benchmark.h>

#include "CpuTime.h"
#include "Rounds.h"
#include "support/PlayedProgram.h"

namespace poker {
namespace {

// What the whole program takes of a core, all threads together, while the player does nothing: in percent.
// The game server is part of it here, and takes next to nothing. With few frames a second ("fps") the machine
// was too busy to tell.
void theWholeProgram(benchmark::State& state) {
    const int seconds = rounds(10);
    PlayedProgram::videoDriver = "x11";
    PlayedProgram::isWatched = true;
    PlayedProgram game{1}; // as people play
    int frames = 0;
    game.get<Stage>("nativeStage")->listen(StageEvent::ENTER_FRAME, unowned([&] { ++frames; }));
    const auto measure = [&](const std::string& where) {
        game.clock->keepRealTime(true);
        frames = 0;
        const double start = secondsOf(CLOCK_PROCESS_CPUTIME_ID);
        game.pass(seconds);
        state.counters[where] = 100 * (secondsOf(CLOCK_PROCESS_CPUTIME_ID) - start) / seconds;
        state.counters[where + " fps"] = 1.0 * frames / seconds;
        game.clock->keepRealTime(false);
    };
    for (auto _ : state) {
        game.signIn();
        measure("lobby");
        game.tap(keys::PLAY_NOW);
        game.tap(keys::BUY_IN);
        game.awaitTurn();
        measure("table"); // it waits for him
        game.await(keys::BACK);
        measure("hands"); // of the others
    }
}
BENCHMARK(theWholeProgram)->Iterations(1)->Unit(benchmark::kSecond)->UseRealTime();

} // namespace
} // namespace poker
