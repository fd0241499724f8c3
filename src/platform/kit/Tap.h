#pragma once

#include "display/Touch.h"
#include "kernel/Loop.h"
#include "kit/Control.h"

namespace poker {

// Lets a control that is no button answer taps: it raises "triggered", or "longPress" when it is held.
//
//     class PromptView : public Control { Ref<Tap> tap_ = make<Tap>(*this); };
class Tap : public Object {
public:
    // With a tap count of 2 only double taps answer.
    explicit Tap(Control& control, double longPressSeconds = NAN, int tapCount = 0)
        : control_(control), longPressSeconds_(longPressSeconds), tapCount_(tapCount) {
        control.listen(TouchEvent::TOUCH, this, &Tap::onTouch);
    }

private:
    void onTouch(TouchEvent& event) {
        if (event.phase == TouchPhase::BEGAN) {
            touch_ = event.id;
            if (!std::isnan(longPressSeconds_))
                holding_ = Loop::current().after(longPressSeconds_ * 1000, bind(this, &Tap::onHeld));
        }
        if (event.id != touch_ || event.phase == TouchPhase::BEGAN) return;
        const bool isInside = control_.localBounds().contains(event.in(control_));
        if (event.phase == TouchPhase::MOVED && isInside && !event.isDrag) return;
        if (holding_) holding_->remove();
        if (event.phase == TouchPhase::MOVED) return;
        touch_ = NONE;
        const bool isCounted = tapCount_ == 0 || event.tapCount == tapCount_;
        if (event.phase == TouchPhase::ENDED && isInside && isCounted && !event.isDrag &&
            control_.isEnabled())
            control_.raiseBubbling(ControlEvent::TRIGGERED);
    }

    void onHeld() {
        if (!control_.isEnabled()) return;
        touch_ = NONE;
        control_.raiseBubbling(ControlEvent::LONG_PRESS);
    }

    static constexpr int NONE = -1;
    Control& control_; // owns this
    double longPressSeconds_;
    int tapCount_;
    int touch_ = NONE;
    Ref<Registration> holding_;
};

} // namespace poker
