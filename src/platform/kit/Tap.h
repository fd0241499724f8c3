#pragma once

#include "kernel/Loop.h"
#include "kit/Control.h"

namespace poker {

class TouchEvent;

// Lets a control that is no button answer taps anywhere on it: it raises "triggered", or "longPress" when it
// is held. A touch of a button inside it is the button's, whose events bubble up to the control.
//
//     class PromptView : public Control { Ref<Tap> tap_ = make<Tap>(*this); };
class Tap : public Object {
public:
    // With a tap count of 2 only double taps answer.
    explicit Tap(Control& control, double longPressSeconds = NAN, int tapCount = 0);

    // While it is off, touches of the control are left to what lies round it.
    void setEnabled(bool isEnabled);
    // NaN: there are no long presses.
    void setLongPress(double seconds);

private:
    void onTouch(TouchEvent& event);
    void onHeld();
    void letGo();

    static constexpr int NONE = -1;
    Control& control_; // owns this
    double longPressSeconds_;
    int tapCount_;
    bool isEnabled_ = true;
    int touch_ = NONE;
    Ref<Registration> holding_;
};

} // namespace poker
