#pragma once

#include <cmath>

#include "camera/TestCamera.h"
#include "display/Geometry.h"

namespace poker {

// Reads what a test camera has written into its picture, wherever that shows: `place` is where the whole
// picture would lie. None when it isn't there, or is damaged.
inline Maybe<TestCamera::Mark> readTestMark(const Bitmap& screen, Rectangle place = {}) {
    if (place.width <= 0) place = {0, 0, 1.0 * screen.width, 1.0 * screen.height};
    std::uint32_t squares = 0;
    for (int i = 0; i < TestCamera::COLUMNS * TestCamera::ROWS; ++i) {
        const auto middle = [](int start, int number) { return start + (number + 0.5) * TestCamera::SQUARE; };
        const double x = middle(TestCamera::LEFT, i % TestCamera::COLUMNS) / TestCamera::WIDTH;
        const double y = middle(TestCamera::TOP, i / TestCamera::COLUMNS) / TestCamera::HEIGHT;
        const int left = static_cast<int>(place.x + x * place.width);
        const int top = static_cast<int>(place.y + y * place.height);
        if (left < 0 || top < 0 || left >= screen.width || top >= screen.height) return {};
        squares = squares << 1 | (screen.at(left, top)[1] > 128);
    }
    const TestCamera::Mark mark{static_cast<std::uint8_t>(squares >> 24),
                                static_cast<std::uint16_t>(squares >> 8)};
    return mark.squares() == squares ? Maybe<TestCamera::Mark>(mark) : std::nullopt;
}

// Milliseconds since the picture was taken, by the device's clock.
inline double ageOf(const TestCamera::Mark& mark, double wallTime) {
    const auto now = static_cast<std::uint64_t>(wallTime / TestCamera::Mark::TICK);
    return static_cast<std::uint16_t>(now - mark.time) * TestCamera::Mark::TICK;
}

} // namespace poker
