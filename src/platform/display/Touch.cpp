#include "display/Touch.h"

#include "kernel/Loop.h"

namespace poker {

namespace {
constexpr double DOUBLE_TAP_MILLISECONDS = 300;
constexpr double DOUBLE_TAP_DISTANCE = 25;

double distance(Point a, Point b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}
} // namespace

void TouchProcessor::send(DisplayObject* target, int id, TouchPhase phase, const Touch& touch) {
    if (!target || !target->stage()) return;
    target->raiseBubbling(TouchEvent::TOUCH, id, phase, touch.last, touch.start, touch.taps);
}

void TouchProcessor::press(int id, Point place) {
    const double now = Loop::current().time();
    const bool isAgain =
        now - lastTapTime_ < DOUBLE_TAP_MILLISECONDS && distance(place, lastTap_) < DOUBLE_TAP_DISTANCE;
    taps_ = isAgain ? taps_ + 1 : 1;
    DisplayObject* target = stage_.hitTest(place);
    touches_[id] = {Weak<DisplayObject>(target ? target : &stage_), place, place, taps_};
    const Touch touch = touches_[id];
    send(touch.target.get(), id, TouchPhase::BEGAN, touch);
}

void TouchProcessor::move(int id, Point place) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) {
        if (id == 0) hover(place);
        return;
    }
    if (found->second.last == place) return;
    found->second.last = place;
    const Touch touch = found->second;
    send(touch.target.get(), id, TouchPhase::MOVED, touch);
}

void TouchProcessor::release(int id, Point place) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    Touch touch = found->second;
    touches_.erase(found);
    touch.last = place;
    lastTap_ = place;
    lastTapTime_ = Loop::current().time();
    send(touch.target.get(), id, TouchPhase::ENDED, touch);
    if (id == 0) hover(place);
}

void TouchProcessor::cancel(int id) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    const Touch touch = found->second;
    touches_.erase(found);
    send(touch.target.get(), id, TouchPhase::CANCELLED, touch);
}

void TouchProcessor::capture(int id, DisplayObject& target) {
    const auto found = touches_.find(id);
    if (found == touches_.end() || found->second.target.get() == &target) return;
    const Touch touch = found->second;
    found->second.target = Weak<DisplayObject>(&target);
    send(touch.target.get(), id, TouchPhase::CANCELLED, touch);
}

void TouchProcessor::hover(Point place) {
    mouse_ = place;
    hasMouse_ = true;
    DisplayObject* target = stage_.hitTest(place);
    const Touch touch{{}, place, place, 0};
    if (DisplayObject* old = hovered_.get(); old && old != target) send(old, 0, TouchPhase::HOVER_END, touch);
    hovered_ = Weak<DisplayObject>(target);
    send(target, 0, TouchPhase::HOVER, touch);
}

void TouchProcessor::refreshHover() {
    if (!hasMouse_ || touches_.contains(0)) return;
    if (stage_.hitTest(mouse_) != hovered_.get()) hover(mouse_);
}

void TouchProcessor::wheel(Point place, double steps) {
    if (DisplayObject* target = stage_.hitTest(place)) target->raiseBubbling(WheelEvent::WHEEL, steps);
}

} // namespace poker
