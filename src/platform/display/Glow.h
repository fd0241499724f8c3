#pragma once

#include "display/DisplayContainer.h"
#include "display/Painter.h"

namespace poker {

// Shows its children with a soft light of one colour round them.
class Glow final : public DisplayContainer {
public:
    Glow(std::uint32_t color, double width, double strength = 1)
        : color_(color), width_(width), strength_(strength) {}
    void setLight(std::uint32_t color, double width);
    void render(Painter& painter) override;

private:
    std::uint32_t color_;
    double width_;
    double strength_;
    Painter::Filtered light_;
};

// Shows its children out of focus.
class Blur final : public DisplayContainer {
public:
    explicit Blur(double width) : width_(width) {}
    void render(Painter& painter) override;

private:
    double width_;
    Painter::Filtered picture_;
};

} // namespace poker
