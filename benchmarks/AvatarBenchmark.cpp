/*
 * Times how nine dressed seats are collected into vertices, and next to it the same number of
 * quads handed to writeQuadsByHand, so that the two times can be compared. Both take their scene
 * from one fixture, whose constructor has validated and collected it before timing begins.
 */
#include <benchmark/benchmark.h>

#include "OpenWindows.h"
#include "QuadsByHand.h"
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
};

void nineSeatsIntoVertices(benchmark::State& state) {
    Seats seats;
    for (auto _ : state)
        seats.painter.collect(*seats.stage);
    // Four vertices make a quad: 400 vertices would count as 100.
    state.counters["quads"] = static_cast<double>(seats.painter.vertexCount()) / 4;
    // Drawn once after the loop, so the draw calls are counted but not timed.
    seats.painter.drawStage(*seats.stage, 384, {0, 0, 683, 384});
    state.counters["draw calls"] = static_cast<double>(seats.painter.drawCalls());
}
BENCHMARK(nineSeatsIntoVertices);

void quadsOfNineSeatsByHand(benchmark::State& state) {
    writeQuadsByHand(state, Seats().painter.vertexCount() / 4);
}
BENCHMARK(quadsOfNineSeatsByHand);

} // namespace
} // namespace poker
