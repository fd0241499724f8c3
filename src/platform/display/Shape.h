#pragma once

#include <vector>

#include "display/DisplayObject.h"

namespace poker {

// Areas of one colour.
class Shape : public DisplayObject {
public:
    explicit Shape(std::uint32_t color) : color_(color) {}

    void addRectangle(const Rectangle& area);
    void addCircle(Point center, double radius);

    void render(Painter& painter) override;
    Rectangle localBounds() const override;

private:
    std::uint32_t color_;
    std::vector<Point> triangles_;
};

} // namespace poker
