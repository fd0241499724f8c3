#include "display/Glow.h"

#include <cmath>
#include <numbers>

#include "display/Painter.h"

namespace poker {

namespace {

// Places round the middle, in rings; the outer ones hold more.
template <class Draw>
void forEachOffset(double radius, Draw draw) {
    constexpr int RINGS = 3;
    for (int ring = 1; ring <= RINGS; ++ring) {
        const int count = 6 * ring;
        for (int i = 0; i < count; ++i) {
            const double angle = (i + ring % 2 * 0.5) * 2 * std::numbers::pi / count;
            draw(Point{std::cos(angle) * radius * ring / RINGS, std::sin(angle) * radius * ring / RINGS});
        }
    }
}

} // namespace

void Glow::setLight(std::uint32_t color, double width) {
    color_ = color;
    width_ = width;
    changed();
}

void Glow::render(Painter& painter) {
    constexpr double SHARE = 0.07; // of the light in each place
    forEachOffset(width_ / 2, [&](Point offset) {
        painter.drawShadow(offset, color_, SHARE * strength_, [&] { DisplayContainer::render(painter); });
    });
    DisplayContainer::render(painter);
}

void Blur::setWidthOfBlur(double width) {
    width_ = width;
    changed();
}

void Blur::render(Painter& painter) {
    DisplayContainer::render(painter);
    // Each copy takes its equal share of what lies there already.
    int count = 1;
    forEachOffset(width_, [&](Point offset) {
        ++count;
        painter.drawShifted(offset, 1.0 / count, [&] { DisplayContainer::render(painter); });
    });
}

} // namespace poker
