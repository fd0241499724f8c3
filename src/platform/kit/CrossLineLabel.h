#pragma once

#include <cmath>

#include "kit/Label.h"

namespace poker {

// A text with a line across it, from its lower left to its upper right corner or level through the middle.
class CrossLineTextRenderer : public Styled<CrossLineTextRenderer, TextRenderer> {
public:
    void setLine(Ref<DisplayObject> line) { setStyle(line_, std::move(line)); }
    void setLineThickness(double thickness) { setStyle(thickness_, thickness); }
    void setSlanted(bool isSlanted) { setStyle(isSlanted_, isSlanted); }

protected:
    void draw() override {
        TextRenderer::draw();
        if (!*line_) return;
        if (text().empty()) return (*line_)->removeFromParent();
        addChild(*line_);
        const double rise = *isSlanted_ ? height() : 0;
        (*line_)->setRotation(0);
        (*line_)->setWidth(std::hypot(width(), rise));
        (*line_)->setHeight(*thickness_);
        (*line_)->moveTo(0, (height() + rise - *thickness_) / 2);
        (*line_)->setRotation(-std::atan2(rise, width()));
    }

private:
    Style<Ref<DisplayObject>> line_;
    Style<double> thickness_{1};
    Style<bool> isSlanted_{false};
};

// What no longer holds: an old price, say.
class CrossLineLabel : public Styled<CrossLineLabel, Label> {
public:
    using Styled::Styled;
};

} // namespace poker
