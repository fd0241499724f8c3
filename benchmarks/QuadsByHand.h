/*
 * Gives the floor against which the painter's frames are judged: loops that write the corners of
 * many quads straight into a vertex array, once upright and once turned and scaled. The sprites
 * and the array are made before the timing, so only the arithmetic and the writes are measured.
 */
#pragma once

#include <benchmark/benchmark.h>

#include <cmath>

#include "display/Painter.h"

namespace poker {

// So many quads with nothing but their corners to work out: what a scene of that size can't do without.
inline void writeQuadsByHand(benchmark::State& state, std::size_t count) {
    struct Sprite {
        float x, y, width, height;
    };
    std::vector<Sprite> sprites;
    // The remainders spread the quads over an area of 680 by 380: number 100 lies at x 20, y 160.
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
        // Together these two make the compiler treat the vertices as read, so it can't drop the
        // writes.
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}

// The same, each turned and scaled.
inline void writeTurnedQuadsByHand(benchmark::State& state, std::size_t count) {
    struct Sprite {
        float x, y, scale, rotation;
    };
    std::vector<Sprite> sprites;
    // The scale runs through 0.5 to 0.9 in steps of 0.1, and the angle grows by 0.1 radians:
    // number 7 has scale 0.7 and angle 0.7.
    for (std::size_t i = 0; i < count; ++i)
        sprites.push_back({static_cast<float>(i * 7 % 680), static_cast<float>(i * 13 % 380),
                           0.5f + static_cast<float>(i % 5) * 0.1f, static_cast<float>(i) * 0.1f});
    std::vector<Painter::Vertex> vertices(count * 4);
    for (auto _ : state) {
        Painter::Vertex* out = vertices.data();
        for (const auto& [x, y, scale, rotation] : sprites) {
            // (c, s) is the turned upper edge of a square of 50 and (-s, c) its left edge; the
            // fourth corner is their sum. With angle 0 and scale 0.5, c is 25 and s is 0, which
            // gives an upright square of 25.
            const float c = std::cos(rotation) * scale * 50;
            const float s = std::sin(rotation) * scale * 50;
            *out++ = {x, y, 0, 0, 0xFFFFFFFF};
            *out++ = {x + c, y + s, 1, 0, 0xFFFFFFFF};
            *out++ = {x - s, y + c, 0, 1, 0xFFFFFFFF};
            *out++ = {x + c - s, y + s + c, 1, 1, 0xFFFFFFFF};
        }
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}

} // namespace poker
