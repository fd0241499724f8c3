/*
 * Fits display objects into boxes, draws simple shapes and sets the locale of the formatters.
 * scaled() does the arithmetic alone, and scale() applies its result to an object.
 */
#include "foundation/view/ViewUtil.h"

#include "foundation/format/Capitals.h"
#include "foundation/format/CurrencyFormatter.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/format/NumberFormatter.h"
#include "kit/Control.h"

namespace poker::foundation {

Point ViewUtil::scaled(Point size, double boxWidth, double boxHeight, ScaleMode mode) {
    // A picture without width or height has no usable ratio and keeps its size.
    if (mode == ScaleMode::NONE || size.x <= 0 || size.y <= 0) return size;
    Point target{boxWidth, boxHeight};
    const double boxRatio = boxWidth / boxHeight;
    const double ratio = size.x / size.y;
    const bool isInside = mode == ScaleMode::PROPORTIONAL_INSIDE;
    if (isInside || mode == ScaleMode::PROPORTIONAL_OUTSIDE) {
        // Decides which side of the box binds. A 200 x 100 picture in a 100 x 100 box has ratio 2
        // against 1: inside, the width binds and gives 100 x 50; outside, the height binds and
        // gives 200 x 100.
        if ((ratio < boxRatio) == isInside) {
            target.x = boxHeight * ratio;
        } else {
            target.y = boxWidth / ratio;
        }
    }
    if (mode == ScaleMode::HEIGHT_ONLY) target.x = size.x;
    if (mode == ScaleMode::WIDTH_ONLY) target.y = size.y;
    return target;
}

void ViewUtil::scale(DisplayObject& object, double boxWidth, double boxHeight, ScaleMode mode) {
    if (mode == ScaleMode::NONE) return;
    // Must come before the width and height are read.
    validateIfControl(object);
    const Point size = scaled({object.width(), object.height()}, boxWidth, boxHeight, mode);
    object.setWidth(size.x);
    object.setHeight(size.y);
}

Ref<Shape> ViewUtil::getRoundedRectCanvas(double width, double height, double radius, Corners round,
                                          std::uint32_t color) {
    auto shape = make<Shape>(color);
    // Two crossing bars leave only the corners open: for 100 x 60 with radius 10 they are 100 x 40
    // and 80 x 60. The radius may be at most half the shorter side, or a bar gets a negative size.
    shape->addRectangle({0, radius, width, height - 2 * radius});
    shape->addRectangle({radius, 0, width - 2 * radius, height});
    const auto corner = [&](bool isRound, double x, double y) {
        if (isRound) {
            shape->addCircle({x, y}, radius);
        } else {
            // A square around the same centre as the circle fills the corner to its tip.
            shape->addRectangle({x - radius, y - radius, 2 * radius, 2 * radius});
        }
    };
    corner(round.topLeft, radius, radius);
    corner(round.topRight, width - radius, radius);
    corner(round.bottomLeft, radius, height - radius);
    corner(round.bottomRight, width - radius, height - radius);
    return shape;
}

Ref<Shape> ViewUtil::getCircle(double radius, std::uint32_t color) {
    auto shape = make<Shape>(color);
    shape->addCircle({radius, radius}, radius);
    return shape;
}

// Each formatter is told separately; one left out would keep its former locale.
void GUIUtil::setLocale(const std::string& locale) {
    Capitals::setLocaleID(locale);
    CurrencyFormatter::setLocaleID(locale);
    DateTimeFormatter::setLocaleID(locale);
    NumberFormatter::setLocaleID(locale);
}

} // namespace poker::foundation
