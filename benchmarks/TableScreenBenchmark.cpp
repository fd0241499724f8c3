#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "Rounds.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "support/PlayedProgram.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"

namespace poker {
namespace {

// The program as it runs; waits cost no time.
struct Player {
    Player() {
        game.clock->keepRealTime(true);
        game.signIn();
    }
    void enter(int id) {
        game.get<EventDispatcher>()->raise(table::EnterGameEvent::ENTER_GAME,
                                           table::EnterGameTablePayload::withTableID(id));
    }
    int table() {
        const auto open = game.get<game::CurrentGame>()->get();
        return open ? open->table().id() : 0;
    }
    PlayedProgram game{1};
};

// From "enter_game" until all seats and cards have been drawn; beside theAnswersAlone.
void enterATableOnTheScreen(benchmark::State& state) {
    Player player;
    int entries = 0;
    for (auto _ : state) {
        const int id = ++entries % 2 ? 1 : 10;
        player.enter(id);
        const bool isThere = player.game.waitFor([&] {
            return player.table() == id && !player.game.shownChips().empty() &&
                   player.game.shownChips().size() >=
                       player.game.get<game::CurrentGame>()->get()->players().players().size();
        });
        if (!isThere) state.SkipWithError("no table");
    }
}
BENCHMARK(enterATableOnTheScreen)->Iterations(rounds(20))->Unit(benchmark::kMillisecond)->UseRealTime();

// He pages from table to table. The memory after 10 and after 200.
void turnPages(benchmark::State& state) {
    Player player;
    player.game.clock->keepRealTime(false);
    player.enter(1);
    int pages = 0;
    const auto weigh = [&] {
        state.counters["MB after " + std::to_string(pages)] = static_cast<double>(bytesInUse()) / 1e6;
    };
    for (auto _ : state) {
        player.game.await("theme_style_name_open_top_panel"); // nothing covers the table any more
        const int old = player.table();
        player.game.drag({500, 200}, {20, 200});
        if (!player.game.waitFor([&] { return player.table() && player.table() != old; }, 20)) {
            state.SkipWithError(player.game.failure("no other table").text().c_str());
            break;
        }
        if (++pages == 10) weigh();
    }
    weigh();
}
BENCHMARK(turnPages)->Iterations(rounds(200))->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker
