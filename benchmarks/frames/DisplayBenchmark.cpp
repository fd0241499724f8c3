/*
 * Times the drawing of many images and labels, from gathering their vertices to finished frames,
 * and the scrolling of a long list. Table builds its content before the measured loop, and its
 * move() changes a few images between passes. collectVertices stops at the painter, while
 * wholeFrame goes on through ProgramWindow until the GPU has finished. scrollingList has no
 * window, so it sets up a loop, GPU, painter and stage of its own.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "AllocationCount.h"
#include "AnotherLibrary.h"
#include "ProgramWindow.h"
#include "QuadsByHand.h"
#include "display/GpuContext.h"
#include "display/Image.h"
#include "display/text/Fonts.h"
#include "kit/Label.h"
#include "kit/ListControl.h"

namespace poker {
namespace {

constexpr int IMAGES = 600;
constexpr int LABELS = 60;
constexpr int MOVING = 30;

// A full nine-seat table, as far as drawing is concerned.
struct Table {
    Table() {
        Fonts::get().add("benchmark", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        const auto atlas = Texture::fromBitmap(Bitmap(512, 512));
        for (int i = 0; i < IMAGES; ++i) {
            // The atlas has 8 by 8 parts, 60 apart and 50 wide: image 13 takes column 5 and row 1,
            // at 300, 60. The last part ends at 470, within the 512, and image 64 starts over with
            // the first.
            const auto image = make<Image>(atlas->part({(i % 8) * 60.0, (i / 8 % 8) * 60.0, 50, 50}));
            image->moveTo(i * 7 % 680, i * 13 % 380);
            image->setRotation(i * 0.1);
            image->setScale(0.5 + i % 5 * 0.1);
            if (i < MOVING) moving.push_back(image);
            // Images come before labels: collectVertices expects the first label at index IMAGES.
            stage.addChild(image);
        }
        for (int i = 0; i < LABELS; ++i) {
            const auto label = make<Label>("Player " + std::to_string(i));
            label->setFontStyles({.font = "benchmark", .size = 12});
            label->moveTo(i * 11 % 640, i * 17 % 370);
            stage.addChild(label);
        }
        ValidationQueue::get().validateAll();
    }
    void move() {
        angle += 0.01;
        for (const Ref<Image>& image : moving) {
            image->setRotation(angle);
            // x swings between 100 and 500, the same for all moving images.
            image->setX(300 + 200 * std::sin(angle));
        }
    }

    ProgramWindow window;
    // Must come after window, since members are initialised in the order they are declared.
    GpuStage& stage = window.stage();
    std::vector<Ref<Image>> moving;
    double angle = 0;
};

// The time until the vertex buffer is full, images only.
void collectVertices(benchmark::State& state) {
    Table table;
    // The labels behind move up after each removal, so the next one is again at index IMAGES.
    for (int i = 0; i < LABELS; ++i)
        table.stage.removeChild(*table.stage.childAt(IMAGES));
    Painter& painter = *table.stage.painter;
    // A first pass before the count is read, so that buffers which grow once aren't counted.
    painter.collect(table.stage);
    const std::size_t before = allocationCount();
    for (auto _ : state) {
        table.move();
        painter.collect(table.stage);
    }
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
    state.counters["vertices"] = static_cast<double>(painter.vertexCount());
}
BENCHMARK(collectVertices);

// Quads written by hand: corners from position, scale and rotation.
void handWrittenQuads(benchmark::State& state) {
    writeTurnedQuadsByHand(state, IMAGES);
}
BENCHMARK(handWrittenQuads);

void wholeFrame(benchmark::State& state) {
    Table table;
    for (auto _ : state) {
        table.move();
        table.window.wholeFrame();
    }
    table.window.count(state);
}
FRAME_BENCHMARK(wholeFrame);

#ifdef HAS_SFML
void wholeFrameOfAnotherLibrary(benchmark::State& state) {
    // The table is gone before the copy is drawn. The inner function refers to it, so it may be
    // called only while the copy is being made.
    const auto copy = [] {
        Table table;
        return Copy(table.stage, [&table](const DisplayObject& object) {
            return std::ranges::any_of(table.moving, [&](const auto& one) { return one.get() == &object; });
        });
    }();
    copy.draw(state);
}
FRAME_BENCHMARK(wholeFrameOfAnotherLibrary);
#endif

// A list of 10,000 rows on its way, per frame.
void scrollingList(benchmark::State& state) {
    struct Row : ListItemRenderer {
        void initialize() override { addChild(label); }
        void commitData() override { label->setText(data().text()); }
        Ref<Label> label = make<Label>();
    };
    TestLoop loop;
    HiddenGpu gpu;
    Painter painter;
    Fonts::get().add("benchmark", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
    const auto stage = make<GpuStage>(683, 384);
    std::vector<Any> items;
    for (int i = 0; i < 10'000; ++i)
        items.emplace_back("Row number " + std::to_string(i));
    const auto list = make<ListControl>();
    list->setRowFactory([] {
        auto row = make<Row>();
        row->setHeight(24);
        return row;
    });
    list->setDataProvider(make<ListCollection>(std::move(items)));
    list->setSize(300, 384);
    stage->addChild(list);
    ValidationQueue::get().validateAll();
    double position = 0;
    for (auto _ : state) {
        // Goes 5 further and starts over at the end: with a maximum of 100, 98 becomes 103 and
        // then 3. A maximum of zero would give NaN.
        position = std::fmod(position + 5, list->maxVerticalScrollPosition());
        list->scrollTo(0, position);
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    stage->removeChildren();
}
BENCHMARK(scrollingList);

} // namespace
} // namespace poker
