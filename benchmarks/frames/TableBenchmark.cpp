/*
 * Measures a table of nine players: gathered without a window, drawn in one, and through a whole
 * recorded hand. Scene holds what movement needs, a loop, an animator and a stage, and Collected
 * adds a painter to it; Shown puts the table into a ProgramWindow instead. Betting is a table
 * whose bets can be sent off again, which the benchmarks do while the timing is paused. The last
 * benchmark is about memory, not time: it adds up the pixels of the pictures found on the stage.
 */
#include <benchmark/benchmark.h>

#include <ctime>
#include <map>

#include "AllocationCount.h"
#include "AnotherLibrary.h"
#include "GalleryTheme.h"
#include "ProgramWindow.h"
#include "QuadsByHand.h"
#include "Rounds.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/text/TextField.h"
#include "hands/PlayedTable.h"
#include "hands/TableScene.h"

namespace poker {
namespace {

// At the 16 ms of Scene::move that is 1.28 seconds.
constexpr int FLIGHT = 80; // frames until all bets have landed

struct Scene {
    explicit Scene(int packs = 2) {
        gallery::dressTheControls(packs, false);
        // The stage is 683 by 384 units but has the pixels of ProgramWindow, about 1.87 to a unit.
        stage->setPixels(ProgramWindow::WIDTH, ProgramWindow::HEIGHT);
    }
    // Runs before the members are destroyed, so the children leave the stage while loop and
    // animator still exist.
    ~Scene() { stage->removeChildren(); }
    void move() {
        // Loop and animations go first and validation last, so that what they have changed is
        // valid before the frame is collected.
        loop.advance(16);
        animator.advance();
        ValidationQueue::get().validateAll();
    }

    TestLoop loop;
    Animator animator;
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
};

// Without drawing.
struct Collected : Scene {
    void frame() {
        move();
        painter.collect(*stage);
    }
    void count(benchmark::State& state) {
        // frame() only collects, so the stage is drawn once here before the draw calls are read. A
        // quad has four vertices.
        painter.drawStage(*stage, 384, {0, 0, 683, 384});
        state.counters["quads"] = static_cast<double>(painter.vertexCount()) / 4;
        state.counters["draw calls"] = static_cast<double>(painter.drawCalls());
    }

    HiddenGpu gpu;
    Painter painter;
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
    Collected screen;
    const auto table = make<Betting>();
    screen.stage->addChild(table);
    for (int i = 0; i < 10; ++i)
        screen.frame();
    std::size_t allocations = 0;
    int frames = 0;
    for (auto _ : state) {
        // Argument 0 collects an unchanged stage and never reaches the counting below, so its
        // allocations stay 0.
        if (state.range(0) == 0) {
            screen.painter.collect(*screen.stage);
            continue;
        }
        // Bets go off again in pass 80, 160 and so on; those from the constructor have had 10 + 79
        // frames by then. The frame that starts a flight is neither timed nor counted.
        if (++frames % FLIGHT == 0) {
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

void quadsOfAFullTableByHand(benchmark::State& state) {
    std::size_t count = 0;
    {
        // Destroyed before the timed part; only the number of its quads is kept.
        Collected screen;
        screen.stage->addChild(make<Betting>());
        for (int i = 0; i < 10; ++i)
            screen.frame();
        count = screen.painter.vertexCount() / 4;
    }
    writeQuadsByHand(state, count);
    state.counters["quads"] = static_cast<double>(count);
}
BENCHMARK(quadsOfAFullTableByHand);

struct Shown : ProgramWindow {
    Shown() {
        gallery::dressTheControls(2, false);
        table = make<Betting>();
        stage().addChild(table);
        for (int i = 0; i < 10; ++i)
            frame();
    }
    // The table leaves the stage while the window still exists: the base class is destroyed after
    // this.
    ~Shown() { stage().removeChildren(); }
    Ref<Betting> table;
};

// While all bets fly.
void wholeFrameOfATable(benchmark::State& state) {
    Shown screen;
    int frames = 0;
    for (auto _ : state) {
        // Counts from 0, so the first pass already sends the bets off, unlike in fullTable.
        if (frames++ % FLIGHT == 0) {
            state.PauseTiming();
            screen.table->bet();
            screen.frame();
            state.ResumeTiming();
        }
        screen.wholeFrame();
    }
    screen.count(state);
}
FRAME_BENCHMARK(wholeFrameOfATable);

#ifdef HAS_SFML
void tableOfAnotherLibrary(benchmark::State& state) {
    const auto copy = [] {
        Shown screen;
        return Copy(screen.stage(), [](const DisplayObject& object) {
            return dynamic_cast<const game::Chip*>(&object) != nullptr;
        });
    }();
    copy.draw(state);
}
FRAME_BENCHMARK(tableOfAnotherLibrary);
#endif

// The longest frame of a whole hand, and how long they take on average; with what the server does for it.
void handOfNine(benchmark::State& state) {
    double longest = 0;
    for (auto _ : state) {
        Collected screen;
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
        // The average frame stands for the whole round: 0.06 seconds for 300 frames give 200
        // microseconds. At least one frame must have run.
        state.SetIterationTime(seconds / frames);
        screen.count(state);
        screen.stage->removeChildren();
    }
    state.counters["longest"] = longest;
}
BENCHMARK(handOfNine)->UseManualTime()->Iterations(rounds(3))->Unit(benchmark::kMicrosecond);

// The megabytes of all pictures that the screen of an open table shows in a hand. Argument: the packs' scale.
void picturesOfATable(benchmark::State& state) {
    // Keyed by address, so pixels shared by many images count once. The Ref keeps them alive, so
    // that no later picture can get the same address.
    std::map<GpuPixels*, Ref<GpuPixels>> packs, letters, photos;
    const std::function<void(DisplayObject&)> look = [&](DisplayObject& object) {
        if (const auto* image = dynamic_cast<Image*>(&object)) {
            const Ref<GpuPixels>& pixels = image->texture()->pixels();
            // Photos are textures of their own.
            (image->texture()->uv(1, 1) == Point{1, 1} ? photos : packs).emplace(pixels.get(), pixels);
        } else if (const auto* field = dynamic_cast<TextField*>(&object)) {
            // In pixels, to the nearest quarter: size 13 at a scale of 1.875 is 24.375, times four
            // 97.5, rounded 98, which makes 24.5.
            const double size = std::round(4 * field->format().size * field->stage()->contentScale()) / 4;
            for (const Glyph& glyph : Fonts::get().shape(field->text(), field->format().font, size, true)) {
                const auto& picture = Fonts::get().picture(glyph.face, glyph.index, size, 0);
                if (!picture.texture) continue;
                const Ref<GpuPixels>& pixels = picture.texture->pixels();
                letters.emplace(pixels.get(), pixels);
            }
        }
        auto* group = dynamic_cast<DisplayContainer*>(&object);
        for (std::size_t i = 0; group && i < group->numChildren(); ++i)
            look(*group->childAt(i));
    };
    for (auto _ : state) {
        Scene scene(static_cast<int>(state.range(0)));
        const auto table = make<gallery::PlayedTable>(*scene.stage, gallery::recordedHands().front());
        scene.stage->addChild(table->screen);
        // Looks after every 60 moves of 16 ms, or 0.96 seconds of the hand. The maps keep what
        // earlier looks have found.
        while (!table->isOver()) {
            for (int i = 0; i < 60; ++i)
                scene.move();
            look(*scene.stage);
        }
        scene.stage->removeChildren();
    }
    for (const auto& [name, all] : {std::pair("packs", &packs), {"letters", &letters}, {"photos", &photos}}) {
        double bytes = 0;
        // Four bytes a pixel: 2048 by 2048 pixels make 16 MB.
        for (const auto& [number, pixels] : *all)
            bytes += 4.0 * pixels->width() * pixels->height();
        state.counters[std::string(name) + " MB"] = bytes / (1 << 20);
    }
}
BENCHMARK(picturesOfATable)->DenseRange(1, 3)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace poker
