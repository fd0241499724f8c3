#pragma once

#include "display/Animator.h"
#include "display/Touch.h"
#include "kit/Control.h"

namespace poker {

// Content with a drawer at its left edge that slides over it, opened by code or by a finger that starts at
// the edge. Every movement ends with "open" or "close"; a drag raises "beginInteraction" and
// "endInteraction".
class Drawers : public Styled<Drawers, Control> {
public:
    Drawers();
    void setContent(Ref<DisplayObject> content);
    void setLeftDrawer(Ref<DisplayObject> drawer);
    // Dims the content to half while the drawer is open; a tap on it closes the drawer, a drag does not.
    void setOverlaySkin(Ref<DisplayObject> skin) { setStyle(overlay_, std::move(skin), SKIN); }

    // Where the drawer is or moves to.
    bool isLeftDrawerOpen() const noexcept { return isOpen_; }
    void setLeftDrawerOpen(bool isOpen, double seconds = 0.25);
    void toggleLeftDrawer() { setLeftDrawerOpen(!isOpen_); }

protected:
    void draw() override;
    void onRemovedFromStage() override;

private:
    void onTouch(TouchEvent& event);
    void slide(double share);
    void settle(double seconds);
    void tellState();

    Ref<DisplayObject> content_;
    Ref<DisplayObject> drawer_;
    Style<Ref<DisplayObject>> overlay_;
    Ref<DisplayObject> shownOverlay_;
    double share_ = 0; // 1: open
    bool isOpen_ = false;
    int touch_ = -1;
    bool isDragging_ = false;
    Ref<Tween> motion_;
};

} // namespace poker
