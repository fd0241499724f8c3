#include <benchmark/benchmark.h>

#include "OpenWindows.h"
#include "profile/GameAvatar.h"

namespace poker {
namespace {

// A full table's seats, as the program dresses them, each with a photo of its own.
struct Seats : OpenWindows {
    Seats() {
        for (int i = 0; i < 9; ++i) {
            auto seat = make<profile::GameAvatar>();
            seat->setSize(47, 67);
            seat->moveTo(i * 70, 100);
            seat->setAvatarTexture(Texture::fromBitmap(Bitmap(100, 100)));
            seat->setNickName("Player " + std::to_string(i));
            seat->setLevel(10 * i);
            seat->updateBalance(12500 * i, false);
            stage->addChild(seat);
        }
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    ~Seats() { stage->removeChildren(); }
};

void nineSeatsIntoVertices(benchmark::State& state) {
    Seats seats;
    for (auto _ : state)
        seats.painter.collect(*seats.stage);
    state.counters["quads"] = static_cast<double>(seats.painter.vertexCount()) / 4;
    seats.painter.drawStage(*seats.stage, 384, {0, 0, 683, 384});
    state.counters["draw calls"] = static_cast<double>(seats.painter.drawCalls());
}
BENCHMARK(nineSeatsIntoVertices);

// So many quads with nothing but their corners to work out.
void quadsOfNineSeatsByHand(benchmark::State& state) {
    const std::size_t count = Seats().painter.vertexCount() / 4;
    struct Sprite {
        float x, y, width, height;
    };
    std::vector<Sprite> sprites;
    for (std::size_t i = 0; i < count; ++i)
        sprites.push_back({static_cast<float>(i * 7 % 680), static_cast<float>(i * 13 % 380), 20, 10});
    std::vector<Painter::Vertex> vertices(count * 4);
    for (auto _ : state) {
        Painter::Vertex* out = vertices.data();
        for (const auto& [x, y, width, height] : sprites) {
            *out++ = {x, y, 0, 0, 0xFFFFFFFF};
            *out++ = {x + width, y, 1, 0, 0xFFFFFFFF};
            *out++ = {x, y + height, 0, 1, 0xFFFFFFFF};
            *out++ = {x + width, y + height, 1, 1, 0xFFFFFFFF};
        }
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(quadsOfNineSeatsByHand);

} // namespace
} // namespace poker
