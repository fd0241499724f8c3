#pragma once

#include "display/Touch.h"
#include "kit/Control.h"

namespace poker {

// Lets a control that is no button answer taps: it raises "triggered".
//
//     class PromptView : public Control { Ref<Tap> tap_ = make<Tap>(*this); };
class Tap : public Object {
public:
    explicit Tap(Control& control) : control_(control) {
        control.listen(TouchEvent::TOUCH, this, &Tap::onTouch);
    }

private:
    void onTouch(TouchEvent& event) {
        if (event.phase == TouchPhase::BEGAN) touch_ = event.id;
        if (event.id != touch_ || event.phase == TouchPhase::BEGAN || event.phase == TouchPhase::MOVED)
            return;
        touch_ = NONE;
        if (event.phase == TouchPhase::ENDED && control_.isEnabled() &&
            control_.localBounds().contains(event.in(control_)))
            control_.raiseBubbling(ControlEvent::TRIGGERED);
    }

    static constexpr int NONE = -1;
    Control& control_; // owns this
    int touch_ = NONE;
};

} // namespace poker
