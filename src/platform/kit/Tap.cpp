#include "kit/Tap.h"

#include "display/Touch.h"

namespace poker {

Tap::Tap(Control& control, double longPressSeconds, int tapCount)
    : control_(control), longPressSeconds_(longPressSeconds), tapCount_(tapCount) {
    control.setSolid(true);
    control.listen(TouchEvent::TOUCH, this, &Tap::onTouch);
    control.listen(DisplayEvent::REMOVED_FROM_STAGE, this, &Tap::letGo);
}

void Tap::setEnabled(bool isEnabled) {
    isEnabled_ = isEnabled;
    if (!isEnabled) letGo();
}

void Tap::setLongPress(double seconds) {
    longPressSeconds_ = seconds;
    if (std::isnan(seconds) && holding_) holding_->remove();
}

void Tap::letGo() {
    touch_ = NONE;
    if (holding_) holding_->remove();
}

void Tap::onTouch(TouchEvent& event) {
    if (event.phase == TouchPhase::BEGAN) {
        if (!isEnabled_ || !event.take()) return;
        letGo();
        touch_ = event.id;
        if (!std::isnan(longPressSeconds_))
            holding_ = Loop::current().after(longPressSeconds_ * 1000, bind(this, &Tap::onHeld));
        return;
    }
    if (event.id != touch_) return;
    const bool isInside = control_.localBounds().contains(event.in(control_));
    if (event.phase == TouchPhase::MOVED) {
        if (holding_ && (!isInside || event.isDrag)) holding_->remove();
        return;
    }
    letGo();
    const bool isCounted = tapCount_ == 0 || event.tapCount == tapCount_;
    if (event.phase == TouchPhase::ENDED && isInside && isCounted && !event.isDrag && control_.isEnabled())
        control_.raiseBubbling(ControlEvent::TRIGGERED);
}

void Tap::onHeld() {
    if (!control_.isEnabled()) return;
    letGo();
    control_.raiseBubbling(ControlEvent::LONG_PRESS);
}

} // namespace poker
