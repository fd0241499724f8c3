#include "controls/PanGestureSlider.h"

#include <cmath>

#include "display/GpuStage.h"
#include "runtime/Stage.h"

namespace poker::controls {

PanGestureSlider::PanGestureSlider(DisplayObject& target) : target_(&target) {
    target.listen(TouchEvent::TOUCH, this, &PanGestureSlider::onTouch);
}

void PanGestureSlider::setEnabled(bool isEnabled) {
    isEnabled_ = isEnabled;
    if (!isEnabled) reset();
}

void PanGestureSlider::setTargetSlide(const Ref<DisplayObject>& target) {
    if (slide_ != target) reset();
    slide_ = target;
}

void PanGestureSlider::reset() {
    isPanning_ = false;
    touch_ = -1;
    if (orientation_) orientation_->remove();
    orientation_ = nullptr;
}

void PanGestureSlider::onTouch(TouchEvent& event) {
    if (!isEnabled_ || direction_ == Direction::NONE) return;
    if (event.phase == TouchPhase::BEGAN && touch_ < 0) {
        touch_ = event.id;
        start_ = event.onStage;
    } else if (event.id != touch_) {
        return;
    } else if (event.phase == TouchPhase::MOVED) {
        onMoved(event);
    } else if (event.phase == TouchPhase::ENDED || event.phase == TouchPhase::CANCELLED) {
        // The child that was touched first hears of the pan.
        if (event.phase == TouchPhase::CANCELLED && isPanning_ && event.target() != target_.get()) return;
        const bool wasPanning = isPanning_;
        reset();
        if (wasPanning) tell(PanEvent::ENDED);
    }
}

void PanGestureSlider::onMoved(TouchEvent& event) {
    GpuStage* stage = target_ ? target_->stage() : nullptr;
    if (!stage) return reset();
    const bool isHorizontal = direction_ == Direction::HORIZONTAL;
    const Point way{event.onStage.x - start_.x, event.onStage.y - start_.y};
    offset_ = (isHorizontal ? way.x : way.y) * stage->contentScale();
    if (!isPanning_) {
        const double across = (isHorizontal ? way.y : way.x) * stage->contentScale();
        if (std::abs(offset_) <= slop_ || std::abs(offset_) < std::abs(across)) return;
        if (customHitTest && !customHitTest(start_)) return reset();
        isPanning_ = true;
        start_ = event.onStage;
        offset_ = 0;
        // The buttons below don't count the swipe as a tap.
        if (stage->touches) stage->touches->capture(event.id, *target_.get());
        if (stage->native) {
            orientation_ = stage->native->listen(StageEvent::ORIENTATION_CHANGE, this,
                                                 &PanGestureSlider::onOrientationChange);
        }
        raise(PanEvent::BEGAN);
        if (!isPanning_) return; // a listener has stopped it
    }
    if (slide_) {
        const double place = offset_ / 2 / stage->contentScale();
        isHorizontal ? slide_->setX(place) : slide_->setY(place);
    }
    tell(PanEvent::CHANGED);
}

void PanGestureSlider::onOrientationChange() {
    reset();
    raise(PanEvent::ENDED);
}

void PanGestureSlider::tell(const EventName<PanEvent>& name) {
    using Side = PanGestureRelativePosition;
    Side side = Side::NONE;
    if (slide_ && slide_->stage()) {
        const Rectangle place = slide_->boundsIn(*slide_->stage());
        const bool isHorizontal = direction_ == Direction::HORIZONTAL;
        const double start = isHorizontal ? place.x - slideBounds.x : place.y - slideBounds.y;
        const double limit = (isHorizontal ? slideBounds.width : slideBounds.height) * dragBoundsPart;
        if (start > limit) side = isHorizontal ? Side::RIGHT : Side::BOTTOM;
        if (start < -limit) side = isHorizontal ? Side::LEFT : Side::TOP;
    }
    raise(name, side);
}

} // namespace poker::controls
