#pragma once

#include "display/Touch.h"
#include "kit/ButtonState.h"
#include "kit/IconPosition.h"

namespace poker {

// A bubble that points at something. A touch elsewhere closes it; it raises "close".
class Callout : public Styled<Callout, Control> {
public:
    // Shows the content beside the origin, on the first of the sides that has room for it.
    static Ref<Callout> show(Ref<DisplayObject> content, DisplayObject& origin,
                             std::vector<IconPosition> sides = {IconPosition::BOTTOM, IconPosition::TOP,
                                                                IconPosition::RIGHT, IconPosition::LEFT},
                             bool isModal = false, const std::string& styleName = "");
    void close();

    void setBackgroundSkin(Ref<DisplayObject> skin) { setStyle(skin_, std::move(skin), SKIN); }
    // The arrow on each side of the bubble, and how far it overlaps it.
    void setArrowSkin(IconPosition side, Ref<DisplayObject> skin, double gap = 0);
    void setPadding(double padding) { setStyle(padding_, padding); }

protected:
    void initialize() override;
    void draw() override;

private:
    void onStageTouch(TouchEvent& event);
    void placeAtOrigin();

    Ref<DisplayObject> content_;
    Weak<DisplayObject> origin_;
    std::vector<IconPosition> sides_;
    IconPosition arrowSide_ = IconPosition::TOP;
    Style<Ref<DisplayObject>> skin_;
    Style<Ref<DisplayObject>> arrows_[4];
    Style<double> gaps_[4]{};
    Style<double> padding_{0};
};

} // namespace poker
