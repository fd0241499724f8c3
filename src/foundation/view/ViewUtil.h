#pragma once

#include <cmath>

#include "display/Shape.h"

namespace poker::foundation {

// How a picture fills a box.
enum class ScaleMode : std::uint8_t {
    NONE,
    PROPORTIONAL_INSIDE,  // all of it shows
    PROPORTIONAL_OUTSIDE, // all of the box is covered
    HEIGHT_ONLY,
    WIDTH_ONLY,
    STRETCH,
};

// Which corners of a rectangle are round.
struct Corners {
    bool topLeft = true;
    bool topRight = true;
    bool bottomLeft = true;
    bool bottomRight = true;
};

struct ViewUtil {
    // Measures a control first.
    static void scale(DisplayObject& object, double boxWidth, double boxHeight, ScaleMode mode);
    static Point scaled(Point size, double boxWidth, double boxHeight, ScaleMode mode);

    // Corners that aren't round are square.
    static Ref<Shape> getRoundedRectCanvas(double width, double height, double radius, Corners round = {},
                                           std::uint32_t color = 0x808000);
    // Its bounds start at 0, 0.
    static Ref<Shape> getCircle(double radius, std::uint32_t color = 0xFFFFFF);
};

struct GUIUtil {
    // For numbers, prices and dates alike.
    static void setLocale(const std::string& locale);
    static double getXpositionOnCircle(double angle, double radius) { return std::cos(angle) * radius; }
    static double getYpositionOnCircle(double angle, double radius) { return std::sin(angle) * radius; }
};

} // namespace poker::foundation
