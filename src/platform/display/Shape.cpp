#include "display/Shape.h"

#include <numbers>

#include "display/Painter.h"

namespace poker {

void Shape::addRectangle(const Rectangle& r) {
    const Point corners[] = {{r.x, r.y}, {r.right(), r.y}, {r.x, r.bottom()}, {r.right(), r.bottom()}};
    for (const int corner : {0, 1, 2, 1, 3, 2})
        triangles_.push_back(corners[corner]);
    changed();
}

void Shape::addCircle(Point center, double radius) {
    const int sides = std::max(12, static_cast<int>(radius * 4));
    const auto at = [&](int side) {
        const double angle = 2 * std::numbers::pi * side / sides;
        return Point{center.x + radius * std::cos(angle), center.y + radius * std::sin(angle)};
    };
    for (int side = 0; side < sides; ++side) {
        triangles_.insert(triangles_.end(), {center, at(side), at(side + 1)});
    }
    changed();
}

void Shape::render(Painter& painter) {
    painter.addTriangles(triangles_, color_);
}

Rectangle Shape::localBounds() const {
    if (triangles_.empty()) return {};
    Point low = triangles_.front();
    Point high = low;
    for (const Point& p : triangles_) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

} // namespace poker
