#include <benchmark/benchmark.h>

#include <cmath>

#include "AllocationCount.h"
#include "assets/AssetUtil.h"
#include "bonus/automate/AutomateView.h"
#include "bonus/wheel/WheelOfFortuneView.h"
#include "display/Animator.h"
#include "display/GpuStage.h"
#include "display/Painter.h"
#include "display/text/Fonts.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

// A page of the bonus games on a stage of its own, and all its pictures on one sheet.
struct Machine {
    Machine() {
        Fonts::get().add("benchmark", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        const auto sheet = Texture::fromBitmap(Bitmap(512, 512));
        const auto add = [&](const std::string& name) {
            assets::AssetUtil::getInstance()->addTexture(name, sheet->part({60, 60, 50, 50}));
        };
        for (const char* name : {"drum", "drumDarkness", "arrow", "circle", "lampOn", "lampOff"})
            add(std::string("wheelOfFortune_") + name);
        for (const char* name : {"box", "frame", "reelsBg", "info", "currenciesButton", "launchButtonOn",
                                 "launchButtonOff", "redLamp", "blueLamp", "grayLamp", "greenLamp"})
            add(std::string("automate_") + name);
        for (int symbol = 1; symbol <= 6; ++symbol)
            add("reel_item_" + std::to_string(symbol));
        for (const char* name : {"chip_currency", "coins_currency"})
            add(name);
    }
    ~Machine() { stage->removeChildren(); }
    void show(const Ref<Control>& page) {
        page->setSize(244, 242);
        stage->addChild(page);
        ValidationQueue::get().validateAll();
    }
    void frame() {
        loop.clock->time += 16;
        animator.advance();
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    void measure(benchmark::State& state) {
        for (int i = 0; i < 300; ++i) // until all reels turn
            frame();
        const std::size_t before = allocationCount();
        for (auto _ : state)
            frame();
        state.counters["allocations"] = static_cast<double>(allocationCount() - before);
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
    slots->turnUp();
    machine.measure(state);
}
BENCHMARK(runningReels);

// So many quads written by hand, each turned and scaled.
void quadsOfMachineByHand(benchmark::State& state) {
    struct Sprite {
        float x, y, scale, rotation;
    };
    std::vector<Sprite> sprites;
    for (int i = 0; i < state.range(0); ++i)
        sprites.push_back(
            {static_cast<float>(i * 7 % 240), static_cast<float>(i * 13 % 240), 0.5f, i * 0.1f});
    std::vector<Painter::Vertex> vertices(sprites.size() * 4);
    for (auto _ : state) {
        Painter::Vertex* out = vertices.data();
        for (const Sprite& sprite : sprites) {
            const float c = std::cos(sprite.rotation) * sprite.scale * 50;
            const float s = std::sin(sprite.rotation) * sprite.scale * 50;
            *out++ = {sprite.x, sprite.y, 0, 0, 0xFFFFFFFF};
            *out++ = {sprite.x + c, sprite.y + s, 1, 0, 0xFFFFFFFF};
            *out++ = {sprite.x - s, sprite.y + c, 0, 1, 0xFFFFFFFF};
            *out++ = {sprite.x + c - s, sprite.y + s + c, 1, 1, 0xFFFFFFFF};
        }
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(quadsOfMachineByHand)->Arg(60)->Arg(150);

} // namespace
} // namespace poker
