/*
 * Sets the price of the event bus against that of plain virtual calls. One case raises an event
 * without listeners and counts its allocations, one dispatches to ten listeners, and the last
 * calls the same method on ten objects directly. Both of the latter add the same decision to the
 * same kind of counter, so the difference is the bus itself.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "foundation/events/ExtendedEventDispatcher.h"
#include "game/PlayerActionService.h"
#include "game/PlayerEvent.h"
#include "game/flow/SeatEvents.h"
#include "table/GameEvent.h"

namespace poker::foundation {
namespace {

struct Counter : Object {
    virtual void count(const game::PlayerDecision& decision) { total += decision.amount; }
    double total = 0;
};

void anEventNobodyListensTo(benchmark::State& state) {
    ExtendedEventDispatcher bus;
    const std::size_t before = allocationCount();
    for (auto _ : state)
        bus.raise(table::GameEvent::ON_BUY_IN, {100});
    // The sum over the whole run, not an average: a single allocation per event would show as the
    // number of iterations.
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
}
BENCHMARK(anEventNobodyListensTo);

void tenListeners(benchmark::State& state) {
    ExtendedEventDispatcher bus;
    std::vector<Ref<Counter>> counters;
    for (int i = 0; i < 10; ++i) {
        counters.push_back(make<Counter>());
        bus.listen(game::PlayerEvent::PLAYER_DO_ACTION, counters.back().get(), &Counter::count);
    }
    // Built once, so the loop times the dispatch without the making of the event.
    game::PlayerEvent event(game::PlayerEvent::PLAYER_DO_ACTION, game::PlayerDecision{10, 1});
    for (auto _ : state)
        bus.dispatch(event);
    benchmark::DoNotOptimize(counters);
}
BENCHMARK(tenListeners);

void tenVirtualCalls(benchmark::State& state) {
    std::vector<Ref<Counter>> counters;
    for (int i = 0; i < 10; ++i)
        counters.push_back(make<Counter>());
    const game::PlayerDecision decision{10, 1};
    for (auto _ : state) {
        for (const Ref<Counter>& counter : counters) {
            Counter* called = counter.get();
            // Hides from the compiler what the pointer refers to, so it can't resolve the virtual
            // call in advance.
            benchmark::DoNotOptimize(called);
            called->count(decision);
        }
    }
}
BENCHMARK(tenVirtualCalls);

} // namespace
} // namespace poker::foundation
