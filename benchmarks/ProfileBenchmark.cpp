/*
 * Measures the opening of other players' profiles over a real broker: the time of one opening, the
 * time of its questions alone, and the memory that many openings leave behind. Profiles signs in
 * and collects the ids of players not met before. Each id is opened only once per window, because
 * a player already known could be shown from what is in memory.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "OpenWindows.h"
#include "Rounds.h"
#include "connection/providers/AuthProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/UserService.h"
#include "support/TestSession.h"

namespace poker {
namespace {

// An upper limit for all three benchmarks: each opening uses up one id, and at() throws when they
// run out. The largest argument of memoryAfterProfiles, 500, has to stay within it.
constexpr int PLAYERS = 520;

// A signed-in player, over a real broker, and others whom he hasn't seen yet.
struct Profiles : OpenWindowsOf<TestSession> {
    Profiles() {
        test.signIn();
        wait(test.get<player::LevelAndStatusService>()->loadConfig());
        for (int i = 0; i < PLAYERS; ++i)
            ids.emplace_back(test.server->tables->computers.meet().globalUserId);
    }
    template <class T>
    void wait(Promise<T> promise) {
        bool hasEnded = false;
        // A refusal ends the wait just as a success does; the error is thrown only when neither
        // comes in time.
        promise.then(unowned([&] { hasEnded = true; }), unowned([&] { hasEnded = true; }));
        if (!test.loop.waitFor([&] { return hasEnded; })) throw Error("no answer");
    }
    void frame() {
        animator.advance();
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    // From the tap to the frame that shows it all.
    void open(const Text& id) {
        const auto user = test.get<player::UserService>()->getOrCreateUserBaseModel(id);
        test.get<popup::Window<popup::ProfileOpening>>()->open({.user = user});
        // Draws the window before its answers are there, as a player would first see it; the frame
        // after the wait shows them filled in.
        frame();
        wait(user->getFullUserProfile(true)); // what the window waits for
        frame();
    }
    std::vector<Text> ids;
};

void openAProfile(benchmark::State& state) {
    Profiles window;
    std::size_t next = 0;
    for (auto _ : state)
        window.open(window.ids.at(next++));
}
BENCHMARK(openAProfile)->Iterations(rounds(PLAYERS))->Unit(benchmark::kMillisecond)->UseRealTime();

// The same questions, one after another.
void theAnswersOfAProfile(benchmark::State& state) {
    Profiles window;
    const auto users = window.test.get<connection::PokerUserProvider>();
    const auto auth = window.test.get<connection::AuthProvider>();
    // Returns only when the answer is in, so the five questions below never overlap and their
    // times add up.
    const auto ask = [&](connection::RequestBuilder question) {
        bool isAnswered = false;
        question.addResultHandler<Json>(unowned([&] { isAnswered = true; })).execute();
        if (!window.test.loop.waitFor([&] { return isAnswered; })) state.SkipWithError("no answer");
    };
    std::size_t next = 0;
    for (auto _ : state) {
        const Text& id = window.ids.at(next++);
        ask(users->getUserAvatar(id));
        ask(users->getUserProfile(id));
        ask(users->getUserCurrencies(id));
        ask(auth->isUserOnline(id));
        ask(users->getUserRespects(id, id));
    }
}
BENCHMARK(theAnswersOfAProfile)->Iterations(rounds(PLAYERS))->Unit(benchmark::kMillisecond)->UseRealTime();

// Of as many different players, one after another.
void memoryAfterProfiles(benchmark::State& state) {
    for (auto _ : state) {
        Profiles window;
        const auto open = [&](std::int64_t first, std::int64_t last) {
            for (std::int64_t i = first; i < last; ++i)
                window.open(window.ids.at(static_cast<std::size_t>(i)));
            // Everything is closed before the memory is read, so what remains is what the program
            // keeps of the profiles, not the windows themselves.
            window.popups->closeAll(true);
            bytesAtRest(window.test.loop);
            window.frame(); // ends the movements
            return static_cast<double>(bytesInUse());
        };
        const double few = open(0, 10);
        // The first ten openings set the baseline and the rest count as growth: argument 20
        // measures ten more profiles, argument 500 measures 490. If the growth is the same for
        // both, it doesn't depend on the number of profiles.
        state.counters["KB more"] = (open(10, state.range(0)) - few) / 1000;
    }
}
BENCHMARK(memoryAfterProfiles)
    ->Arg(20)
    ->Arg(500)
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

} // namespace
} // namespace poker
