#pragma once

#include "display/Animator.h"
#include "display/Touch.h"
#include "kit/Control.h"

namespace poker {

// Content with a drawer at its right edge, opened by code or by a finger that starts at the edge. Raises
// "open" and "close".
class Drawers : public Styled<Drawers, Control> {
public:
    Drawers();
    void setContent(Ref<DisplayObject> content);
    void setRightDrawer(Ref<DisplayObject> drawer);
    // Lies over the content while the drawer is open; a touch on it closes the drawer.
    void setOverlaySkin(Ref<DisplayObject> skin) { setStyle(overlay_, std::move(skin), SKIN); }
    void setOpenGesture(bool isOn) noexcept { hasGesture_ = isOn; }

    bool isRightDrawerOpen() const noexcept { return isOpen_; }
    void setRightDrawerOpen(bool isOpen, double seconds = 0.25);

protected:
    void draw() override;

private:
    void onTouch(TouchEvent& event);
    void slide(double share);
    double drawerWidth() const;

    Ref<DisplayObject> content_;
    Ref<DisplayObject> drawer_;
    Style<Ref<DisplayObject>> overlay_;
    double share_ = 0; // 1: open
    bool isOpen_ = false;
    bool hasGesture_ = true;
    int touch_ = -1;
    double grip_ = 0;
    Ref<Tween> motion_;
};

} // namespace poker
