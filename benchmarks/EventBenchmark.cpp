#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "foundation/events/ExtendedEventDispatcher.h"
#include "foundation/events/GameEvent.h"
#include "foundation/events/PlayerEvent.h"

namespace poker::foundation {
namespace {

struct Counter : Object {
    virtual void count(Event& event) { total += event.type().size(); }
    std::size_t total = 0;
};

void anEventNobodyListensTo(benchmark::State& state) {
    ExtendedEventDispatcher bus;
    const std::size_t before = allocationCount();
    for (auto _ : state)
        bus.raise(GameEvent::ON_BUY_IN, 100.0);
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
}
BENCHMARK(anEventNobodyListensTo);

void tenListeners(benchmark::State& state) {
    ExtendedEventDispatcher bus;
    std::vector<Ref<Counter>> counters;
    for (int i = 0; i < 10; ++i) {
        counters.push_back(make<Counter>());
        bus.listen(PlayerEvent::PLAYER_DO_ACTION, counters.back().get(), &Counter::count);
    }
    PlayerEvent event(PlayerEvent::PLAYER_DO_ACTION);
    for (auto _ : state)
        bus.dispatch(event);
    benchmark::DoNotOptimize(counters);
}
BENCHMARK(tenListeners);

void tenVirtualCalls(benchmark::State& state) {
    std::vector<Ref<Counter>> counters;
    for (int i = 0; i < 10; ++i)
        counters.push_back(make<Counter>());
    PlayerEvent event(PlayerEvent::PLAYER_DO_ACTION);
    for (auto _ : state) {
        for (const Ref<Counter>& counter : counters) {
            Counter* called = counter.get();
            benchmark::DoNotOptimize(called);
            called->count(event);
        }
    }
}
BENCHMARK(tenVirtualCalls);

} // namespace
} // namespace poker::foundation
