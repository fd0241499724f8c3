/*
 * Measures the bonus games at three depths: single frames of one page on a bare stage, the opening
 * of the whole window with its pictures, and a complete game from launch to prize. Machine drives
 * the first kind with plain pictures and a clock moved by hand. GamesWindow drives the others with
 * the program's own packs, loaded by its start-up steps in order. Quads written by hand show how
 * much of a frame is mere geometry.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "CpuTime.h"
#include "OpenWindows.h"
#include "QuadsByHand.h"
#include "Rounds.h"
#include "assets/resources/BundleCommands.h"
#include "bonus/BonusService.h"
#include "bonus/automate/AutomateView.h"
#include "bonus/wheel/WheelOfFortuneView.h"
#include "display/text/Fonts.h"
#include "popup/Windows.h"
#include "support/PlainPictures.h"

namespace poker {
namespace {

// A page of the bonus games on a stage of its own, and all its pictures on one sheet.
struct Machine {
    Machine() {
        Fonts::get().add("benchmark", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        addPlainPictures();
    }
    // Takes the page off the stage while the loop, the animator and the painter still exist.
    ~Machine() { stage->removeChildren(); }
    void show(const Ref<Control>& page) {
        page->setSize(244, 242);
        stage->addChild(page);
        ValidationQueue::get().validateAll();
    }
    void frame() {
        // Every frame moves the clock by the same 16, however long it really took, so the movement
        // is alike in each run.
        loop.clock->time += 16;
        animator.advance();
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    void measure(benchmark::State& state) {
        // 300 frames of 16 make 4800 on the clock, all of it before the measurement.
        for (int i = 0; i < 300; ++i) // until all reels turn
            frame();
        const std::size_t before = allocationCount();
        for (auto _ : state)
            frame();
        // The sum over all iterations, not per frame: a single allocation in each frame shows up
        // as the number of iterations.
        state.counters["allocations"] = static_cast<double>(allocationCount() - before);
        // Four vertices make a quad; the figure is that of the last frame.
        state.counters["quads"] = static_cast<double>(painter.vertexCount()) / 4;
    }

    TestLoop loop;
    Animator animator;
    Painter painter;
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
};

void turningWheel(benchmark::State& state) {
    Machine machine;
    auto wheel = make<bonus::WheelOfFortuneView>();
    std::vector<bonus::Bonus> prizes(bonus::Wheel::LOTS_NUM);
    for (bonus::Bonus& prize : prizes)
        prize = bonus::MoneyBonus{make<player::Currency>(0, 12500)};
    wheel->setPrizes(prizes);
    machine.show(wheel);
    wheel->startDrumRotation();
    machine.measure(state);
}
BENCHMARK(turningWheel);

void runningReels(benchmark::State& state) {
    Machine machine;
    auto slots = make<bonus::AutomateView>();
    slots->setValues({{1, 2, 3, 4, 5, 6}, {1, 2, 3, 4, 5, 6}, {1, 2, 3, 4, 5, 6}});
    slots->setLabelCurrencyText("good luck!");
    machine.show(slots);
    // Started after the page is on the stage and laid out; the warm-up in measure() then brings
    // the reels up to speed.
    slots->turnUp();
    machine.measure(state);
}
BENCHMARK(runningReels);

// So many quads written by hand, each turned and scaled.
void quadsOfMachineByHand(benchmark::State& state) {
    writeTurnedQuadsByHand(state, static_cast<std::size_t>(state.range(0)));
}
// The argument is the number of quads; the "quads" counter of the pages above tells which to
// compare with.
BENCHMARK(quadsOfMachineByHand)->Arg(60)->Arg(150);

// The window of both games, whose pictures come from the program's own packs.
struct GamesWindow : OpenWindows {
    GamesWindow() {
        // Each step has ended before the next begins, as finish() waits for it.
        finish<assets::PrepareResourceDirectoryCommand>();
        finish<assets::GetResourceConfigCommand>();
        test.commands().run<bonus::InitBonusesCommand>();
        test.holdBalances(R"({"0":100000,"3":1000})");
    }
    template <class Step>
    void finish() {
        bool isDone = false;
        const auto step = test.injector().create<Step>();
        // Registered before run(), because a step may complete within that call.
        step->registerCompleteCallback(unowned([&] { isDone = true; }));
        step->run();
        if (!test.loop.waitFor([&] { return isDone; })) throw Error("The step does not end");
    }
    void frame() {
        test.advance(16);
        animator.advance();
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    template <class Page>
    Page& open(const popup::BonusGamesOpening& opening) {
        test.get<popup::Window<popup::BonusGamesOpening>>()->open(opening);
        // Draws at least one frame and goes on until the page is on the stage. The reference
        // returned doesn't keep the page alive, so it must not be used after the window closes.
        do {
            frame();
        } while (seen<Page>(*stage).empty());
        return *seen<Page>(*stage)[0];
    }
};

// From the lobby's button to the machine, again and again.
void openBonusGames(benchmark::State& state) {
    GamesWindow screen;
    int openings = 0;
    std::size_t before = 0;
    for (auto _ : state) {
        // The baseline is taken at the eleventh opening, after what is loaded only once.
        if (openings++ == 10) before = bytesInUse();
        screen.open<bonus::AutomateView>({});
        state.PauseTiming();
        screen.popups->closeAll();
        screen.frame();
        state.ResumeTiming();
    }
    state.counters["bytes more"] = static_cast<double>(bytesInUse()) - static_cast<double>(before);
}
BENCHMARK(openBonusGames)->Iterations(rounds(200))->Unit(benchmark::kMillisecond)->UseRealTime();

void theirPicturesAlone(benchmark::State& state) {
    GamesWindow screen;
    for (auto _ : state) {
        screen.finish<assets::LoadMiniGamesAssetsCommand>();
        state.PauseTiming();
        // Disposed outside the measured time, so that each round loads the pictures again.
        screen.test.commands().run<assets::DisposeMiniGamesAssetsCommand>();
        state.ResumeTiming();
    }
}
BENCHMARK(theirPicturesAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

// The slowest frame from the launch until the prize has blinked; the time is that of all of them.
void wholeGame(benchmark::State& state) {
    GamesWindow screen;
    auto& machine = screen.open<bonus::AutomateView>({});
    double longest = 0;
    for (auto _ : state) {
        machine.launchButton().raise(ControlEvent::TRIGGERED);
        // The launch has put its question, and the answer follows at once: three fours and a prize
        // of 5000.
        screen.test.game.answer(R"({"combination":[4,4,4],"winPrize":5000})");
        // 700 frames of 16 cover 11200 of the game's time, which has to be enough for the reels to
        // stop and the prize to blink.
        for (int i = 0; i < 700; ++i) {
            // CPU time, so that a pause in which other processes run doesn't pass for a slow
            // frame.
            const double start = cpuSeconds();
            screen.frame();
            longest = std::max(longest, (cpuSeconds() - start) * 1e3);
        }
        // The button is enabled again only when the game is over, so this checks that the 700
        // frames were enough.
        if (!machine.launchButtonIsEnabled()) state.SkipWithError("it is still turning");
    }
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK(wholeGame)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace poker
