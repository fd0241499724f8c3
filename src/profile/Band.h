#pragma once

#include "profile/Avatar.h"

namespace poker::profile {

// A strip at an edge of an avatar: a skin, what it says, and a ray of light along one of its edges.
class Band : public Styled<Band, Control> {
public:
    void setBackgroundSkin(Ref<DisplayObject> skin) { setStyle(skin_, std::move(skin)); }
    void setRayDecor(Ref<DisplayObject> ray) { setStyle(ray_, std::move(ray)); }
    void setPadding(const Insets& padding) { setStyle(padding_, padding); }

protected:
    // Whether the ray lies on the lower edge.
    explicit Band(bool isRayBelow) : isRayBelow_(isRayBelow) {}
    // As high as its content, unless somebody says otherwise.
    void drawAround(const Control& content);
    const Insets& padding() const { return *padding_; }

private:
    bool isRayBelow_;
    Style<Ref<DisplayObject>> skin_;
    Style<Ref<DisplayObject>> ray_;
    Style<Insets> padding_;
    Ref<DisplayObject> shownSkin_;
    Ref<DisplayObject> shownRay_;
};

// Centres a text in its band; what doesn't fit ends in "…".
void centerText(TextRenderer& text, const Control& band, const Insets& padding);

} // namespace poker::profile
