#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "Rounds.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "lobby/LobbyView.h"
#include "support/PlayedProgram.h"
#include "table/TableFactory.h"
#include "tables/Tourney.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker {
namespace {

// From the push that starts play to the seats on the screen, tourney after tourney; beside theAnswersAlone.
// Each time the other one gives up, and the player is home before he registers again. The memory after 10 and
// after 200.
void aTourneyFetchesThePlayer(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    PlayedProgram game(0);
    game.signIn();
    const Ref<server::Tourney> duel = game.server->tables->tourneys().front();
    const auto registration = game.get<tourney::SnGTourneyGameService>();
    const auto current = game.get<game::CurrentGame>();
    Clock::time_point start;
    auto& toPlayer = game.server->tables->toPlayer;
    toPlayer = unowned([&, send = toPlayer](const server::Player& player, const std::string& provider,
                                            int key, const Json& body) {
        constexpr int REGISTRATION_STATUS = 34;
        if (key == REGISTRATION_STATUS && body["tableId"].number() > 0) {
            game.clock->keepRealTime(true);
            start = Clock::now();
        }
        send(player, provider, key, body);
    });
    const auto await = [&](const char* what, const std::function<bool()>& condition) {
        if (!game.waitFor(condition)) throw game.failure(what);
    };

    int tourneys = 0;
    for (auto _ : state) {
        const auto table =
            game.get<table::TableFactory>()->getTableByContract(duel->contract(*duel->dealers().front()));
        registration->registerAt(table.as<table::TourneyTableModel>());
        await("He isn't registered", [&] { return duel->has(game.player()); });
        duel->fill();
        await("He isn't fetched", [&] { return *current && game.shownChips().size() == 2; });
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());

        game.clock->keepRealTime(false);
        for (int i = 0; i < duel->kind.table.seats; ++i) {
            const server::Seat& seat = duel->dealers().front()->table().seat(i);
            if (!seat.isFree() && seat.player != &game.player()) duel->withdraw(*seat.player);
        }
        await("It doesn't end", [&] { return !registration->isTourneyAvailable(); });
        game.get<EventDispatcher>()->raise(foundation::ApplicationEvent::LEAVE_GAME);
        await("He doesn't come home", [&] {
            return !game.all<lobby::LobbyView>(game.stage()).empty() && duel->status() == "REGISTRATION";
        });
        game.pass(3);
        if (++tourneys == 10 || tourneys == 200)
            state.counters["MB after " + std::to_string(tourneys)] = static_cast<double>(bytesInUse()) / 1e6;
    }
}
BENCHMARK(aTourneyFetchesThePlayer)->Iterations(rounds(200))->Unit(benchmark::kMillisecond)->UseManualTime();

} // namespace
} // namespace poker
