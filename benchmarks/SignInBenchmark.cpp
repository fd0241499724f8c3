#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "Rounds.h"
#include "foundation/properties/ApplicationProperties.h"
#include "social/SocialEvent.h"
#include "support/PlayedProgram.h"
#include "support/PlayedWebView.h"

namespace poker {
namespace {

// In with a network, to the lobby, and out again: as often as a family takes turns at one computer.
void signInAndOut(benchmark::State& state) {
    constexpr int FIRST_VISITS = 5;
    PlayedWebView::Screen page;
    PlayedProgram game;
    const std::string landing =
        game.get<foundation::ApplicationProperties>()->getProperty("fb.redirectURI").text();
    // At rest: answers and time-outs have come to their end.
    const auto bytes = [&game] {
        game.pass(15);
        return static_cast<double>(bytesInUse());
    };
    int visits = 0;
    double before = 0;
    for (auto _ : state) {
        game.tap("FB");
        page.view()->land(landing +
                          "#access_token=" + game.server->networks.signIn("fb", "Anna Smith").token);
        game.await(keys::PLAY_NOW);
        game.get<EventDispatcher>()->raise(social::SocialEvent::ON_USER_LOGOUT);
        game.await("FB");
        if (++visits != FIRST_VISITS) continue;
        state.PauseTiming();
        before = bytes();
        state.ResumeTiming();
    }
    state.counters["bytes more"] = bytes() - before;
}
BENCHMARK(signInAndOut)->Iterations(rounds(100))->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker
