/*
 * Compares entering a table with what the server alone needs for it. One case raises the enter
 * event and waits until its deferred is resolved, the other sends the questions itself, each after
 * the answer to the last. Both alternate between two tables, so that no entry finds its own table
 * still open, and both are timed by the real clock because the waiting is part of the result.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "Rounds.h"
#include "connection/providers/GameProvider.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "support/TestSession.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/GameProviderService.h"
#include "table/TableService.h"

namespace poker {
namespace {

constexpr int TABLES[] = {1, 10}; // nine seats each

// From "enter_game" to the open table, again and again: each time the table before is closed.
void enterATable(benchmark::State& state) {
    TestSession session;
    session.logs->threshold = LogLevel::ERROR; // they are kept
    session.signIn();
    int entries = 0;
    std::size_t before = 0;
    for (auto _ : state) {
        // The first 50 entries fill whatever is kept for good. The memory held after them is what
        // the end is compared with.
        if (entries == 50) {
            state.PauseTiming();
            before = bytesAtRest(session.loop);
            state.ResumeTiming();
        }
        // The first entry goes to table 10, the second to table 1, and so on.
        const int id = TABLES[++entries % 2];
        const auto entry = make<table::EnterGameEvent::GameDeferred>();
        session.bus().raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(id),
                            Ref<game::EntryGamePointData>(), entry);
        if (!session.loop.waitFor([&] { return entry->isResolved(); })) state.SkipWithError("no table");
    }
    state.counters["bytes more"] =
        static_cast<double>(bytesAtRest(session.loop)) - static_cast<double>(before);
}
BENCHMARK(enterATable)->Iterations(rounds(350))->Unit(benchmark::kMillisecond)->UseRealTime();

// What the server takes for it: the same questions, one after another.
void theAnswersAlone(benchmark::State& state) {
    TestSession session;
    session.signIn();
    const auto tables = session.get<table::GameProviderService>();
    const auto lists = session.get<table::TableService>();
    bool isAnswered = false;
    // One callback serves in all places, so whichever of them is called ends the wait.
    const auto end = unowned([&isAnswered] { isAnswered = true; });
    const auto wait = [&] {
        // Reads the flag and clears it in one go, or the next question would seem answered at
        // once.
        if (!session.loop.waitFor([&] { return std::exchange(isAnswered, false); }))
            state.SkipWithError("no answer");
    };
    int entries = 0;
    for (auto _ : state) {
        const int id = TABLES[++entries % 2];
        lists->getTableById(id, {end, end, end}, 5);
        wait();
        tables->subscribeOnGameTopic(id, end, end);
        wait();
        tables->getCurrentGame(id, {end, end, end}, 5);
        wait();
        tables->getTablePlayers(id, {end, end, end}, 5);
        wait();
        tables->getGamePots(id, {end, end, end}, 5);
        wait();
        // Undoes the subscription made in this round, so that the next visit to the table starts
        // without it. Nobody waits for this answer.
        session.get<connection::GameProvider>()->unSubscribeOnGameTopic(id).execute();
    }
}
BENCHMARK(theAnswersAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker
