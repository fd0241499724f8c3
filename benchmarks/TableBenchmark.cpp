#include <benchmark/benchmark.h>

#include <ctime>

#include "AllocationCount.h"
#include "GalleryTheme.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/Painter.h"
#include "hands/PlayedTable.h"
#include "hands/TableScene.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

struct Screen {
    Screen() { gallery::dressTheControls(2, false); }
    ~Screen() { stage->removeChildren(); }
    void frame() {
        loop.advance(16);
        animator.advance();
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    void count(benchmark::State& state) const {
        state.counters["quads"] = static_cast<double>(painter.vertexCount()) / 4;
        state.counters["draw calls"] = static_cast<double>(painter.drawCalls());
    }

    TestLoop loop;
    Animator animator;
    HiddenGpu gpu;
    Painter painter;
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
};

// Nine players with open cards and the board, four pots, and everybody's bet on its way.
struct Betting final : gallery::TableScene {
    Betting() : TableScene({.isFull = true}) {
        for (const auto& pocket : pockets_) {
            pocket->take(-1, 0, false);
            pocket->take(-1, 0, false);
            pocket->open({12, 25}, false);
        }
        for (int pot = 0; pot < 4; ++pot)
            bank_->put(pot, 999'999, false);
        board_->setCards({12, 24, 36, 8, 44}, false);
        bet();
    }
    void bet() {
        for (const auto& bet : bets_)
            bet->bet(999'999, true);
    }
};

// A frame of it. Argument: whether it only moves, or is collected as it stands.
void fullTable(benchmark::State& state) {
    Screen screen;
    const auto table = make<Betting>();
    screen.stage->addChild(table);
    for (int i = 0; i < 10; ++i)
        screen.frame();
    std::size_t allocations = 0;
    int frames = 0;
    for (auto _ : state) {
        if (state.range(0) == 0) {
            screen.painter.collect(*screen.stage);
            continue;
        }
        if (++frames % 80 == 0) { // all have landed
            state.PauseTiming();
            table->bet();
            screen.frame();
            state.ResumeTiming();
        }
        const std::size_t before = allocationCount();
        screen.frame();
        allocations += allocationCount() - before;
    }
    screen.count(state);
    state.counters["allocations"] = static_cast<double>(allocations);
}
BENCHMARK(fullTable)->Arg(0)->Arg(1);

// The longest frame of a whole hand, and how long they take on average; with what the server does for it.
void handOfNine(benchmark::State& state) {
    double longest = 0;
    for (auto _ : state) {
        Screen screen;
        const auto table = make<gallery::PlayedTable>(*screen.stage, gallery::recordedHands().front());
        screen.stage->addChild(table->screen);
        for (int i = 0; i < 60; ++i) // the table is opened
            screen.frame();
        double seconds = 0;
        int frames = 0;
        for (; !table->isOver(); ++frames) {
            const std::clock_t start = std::clock(); // others may have the processor meanwhile
            screen.frame();
            const double time = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
            longest = std::max(longest, time);
            seconds += time;
        }
        state.SetIterationTime(seconds / frames);
        screen.count(state);
        screen.stage->removeChildren();
    }
    state.counters["longest"] = longest;
}
BENCHMARK(handOfNine)->UseManualTime()->Iterations(3)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace poker
