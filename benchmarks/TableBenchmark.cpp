#include <benchmark/benchmark.h>

#include <ctime>
#include <map>

#include "AllocationCount.h"
#include "CpuTime.h"
#include "GalleryTheme.h"
#include "QuadsByHand.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/Painter.h"
#include "display/text/TextField.h"
#include "hands/PlayedTable.h"
#include "hands/TableScene.h"
#include "support/TestLoop.h"
#ifdef HAS_SFML
#include <SFML/Graphics.hpp>
#endif

namespace poker {
namespace {

constexpr int WIDTH = 1280;
constexpr int HEIGHT = 720;
constexpr int FLIGHT = 80; // frames until all bets have landed

struct Scene {
    explicit Scene(int packs = 2) {
        gallery::dressTheControls(packs, false);
        stage->setContentScale(HEIGHT / 384.0);
    }
    ~Scene() { stage->removeChildren(); }
    void move() {
        loop.advance(16);
        animator.advance();
        ValidationQueue::get().validateAll();
    }

    TestLoop loop;
    Animator animator;
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
};

struct Screen : Scene {
    void frame() {
        move();
        painter.collect(*stage);
    }
    void drawFrame() {
        move();
        painter.drawStage(*stage, HEIGHT, {0, 0, WIDTH, HEIGHT});
    }
    void count(benchmark::State& state) {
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
        Screen screen;
        screen.stage->addChild(make<Betting>());
        for (int i = 0; i < 10; ++i)
            screen.frame();
        count = screen.painter.vertexCount() / 4;
    }
    writeQuadsByHand(state, count);
    state.counters["quads"] = static_cast<double>(count);
}
BENCHMARK(quadsOfAFullTableByHand);

// The main thread's work for a whole frame, drawing calls included, while all bets fly.
void wholeFrameOfATable(benchmark::State& state) {
    Screen screen;
    const auto table = make<Betting>();
    screen.stage->addChild(table);
    int frames = 0;
    for (auto _ : state) {
        if (frames++ % FLIGHT == 0) {
            table->bet();
            screen.drawFrame();
        }
        const double start = cpuSeconds();
        screen.drawFrame();
        state.SetIterationTime(cpuSeconds() - start);
    }
    screen.count(state);
}
BENCHMARK(wholeFrameOfATable)->UseManualTime();

#ifdef HAS_SFML
// The same pictures and texts, each in its place, for another library. It is spared masks, filters, and what
// stretches only in its middle.
class Copy {
public:
    explicit Copy(GpuStage& stage) {
        font_.loadFromFile("/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        add(stage, false);
    }
    void drawOn(sf::RenderTarget& target) {
        angle_ += 0.01f;
        for (const std::size_t i : moving_)
            sprites_[i].first.setPosition(std::sin(angle_), std::cos(angle_));
        for (const auto& [number, isText] : order_) {
            if (isText) {
                target.draw(texts_[number].first, texts_[number].second);
            } else {
                target.draw(sprites_[number].first, sprites_[number].second);
            }
        }
    }

private:
    void add(DisplayObject& object, bool isChip) {
        if (object.isHidden()) return;
        const double scale = HEIGHT / 384.0;
        const Matrix at = Matrix{scale, 0, 0, scale, 0, 0} * object.globalTransform();
        sf::Transform place(static_cast<float>(at.a), static_cast<float>(at.c), static_cast<float>(at.tx),
                            static_cast<float>(at.b), static_cast<float>(at.d), static_cast<float>(at.ty), 0,
                            0, 1);
        if (const auto* image = dynamic_cast<Image*>(&object)) {
            const Texture& texture = *image->texture();
            GpuPixels& pixels = *texture.pixels();
            const auto [sheet, isNew] = sheets_.try_emplace(&pixels);
            if (isNew)
                sheet->second.create(static_cast<unsigned>(pixels.width()),
                                     static_cast<unsigned>(pixels.height()));
            const Point start = texture.uv(0, 0);
            const Point end = texture.uv(1, 1);
            const sf::IntRect part(
                static_cast<int>(std::min(start.x, end.x) * pixels.width()),
                static_cast<int>(std::min(start.y, end.y) * pixels.height()),
                std::max(1, static_cast<int>(std::abs(end.x - start.x) * pixels.width())),
                std::max(1, static_cast<int>(std::abs(end.y - start.y) * pixels.height())));
            const Rectangle bounds = object.localBounds();
            place.scale(static_cast<float>(bounds.width) / static_cast<float>(part.width),
                        static_cast<float>(bounds.height) / static_cast<float>(part.height));
            if (isChip) moving_.push_back(sprites_.size());
            order_.emplace_back(sprites_.size(), false);
            sprites_.emplace_back(sf::Sprite(sheet->second, part), place);
        } else if (const auto* field = dynamic_cast<TextField*>(&object); field && !field->text().empty()) {
            const std::string& text = field->text();
            order_.emplace_back(texts_.size(), true);
            texts_.emplace_back(sf::Text(sf::String::fromUtf8(text.begin(), text.end()), font_,
                                         static_cast<unsigned>(field->format().size)),
                                place);
        }
        auto* group = dynamic_cast<DisplayContainer*>(&object);
        for (std::size_t i = 0; group && i < group->numChildren(); ++i)
            add(*group->childAt(i), isChip || dynamic_cast<game::Chip*>(&object));
    }

    sf::Font font_;
    std::map<GpuPixels*, sf::Texture> sheets_;
    std::vector<std::pair<sf::Sprite, sf::Transform>> sprites_;
    std::vector<std::pair<sf::Text, sf::Transform>> texts_;
    std::vector<std::pair<std::size_t, bool>> order_;
    std::vector<std::size_t> moving_;
    float angle_ = 0;
};

// Needs a display, and a process without the benchmarks above: xvfb-run … --benchmark_filter=AnotherLibrary
void tableOfAnotherLibrary(benchmark::State& state) {
    Scene scene;
    scene.stage->addChild(make<Betting>());
    for (int i = 0; i < 10; ++i)
        scene.move();
    Copy copy(*scene.stage);
    sf::RenderTexture target;
    target.create(WIDTH, HEIGHT);
    for (auto _ : state) {
        const double start = cpuSeconds();
        target.clear();
        copy.drawOn(target);
        target.display();
        state.SetIterationTime(cpuSeconds() - start);
    }
}
BENCHMARK(tableOfAnotherLibrary)->UseManualTime();
#endif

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

// The megabytes of all pictures that the screen of an open table shows in a hand. Argument: the packs' scale.
void picturesOfATable(benchmark::State& state) {
    std::map<GpuPixels*, Ref<GpuPixels>> packs, letters, photos;
    const std::function<void(DisplayObject&)> look = [&](DisplayObject& object) {
        if (const auto* image = dynamic_cast<Image*>(&object)) {
            const Ref<GpuPixels>& pixels = image->texture()->pixels();
            // Photos are textures of their own.
            (image->texture()->uv(1, 1) == Point{1, 1} ? photos : packs).emplace(pixels.get(), pixels);
        } else if (const auto* field = dynamic_cast<TextField*>(&object)) {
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
        while (!table->isOver()) {
            for (int i = 0; i < 60; ++i)
                scene.move();
            look(*scene.stage);
        }
        scene.stage->removeChildren();
    }
    for (const auto& [name, all] : {std::pair("packs", &packs), {"letters", &letters}, {"photos", &photos}}) {
        double bytes = 0;
        for (const auto& [number, pixels] : *all)
            bytes += 4.0 * pixels->width() * pixels->height();
        state.counters[std::string(name) + " MB"] = bytes / (1 << 20);
    }
}
BENCHMARK(picturesOfATable)->DenseRange(1, 3)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace poker
