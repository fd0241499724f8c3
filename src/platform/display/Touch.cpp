#include "display/Touch.h"

#include <algorithm>

#include "kernel/Loop.h"

namespace poker {

namespace {
constexpr double DOUBLE_TAP_MILLISECONDS = 300;
constexpr double DOUBLE_TAP_DISTANCE = 25;

double distance(Point a, Point b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}
} // namespace

std::vector<Weak<DisplayObject>> TouchProcessor::wayFrom(DisplayObject* object) {
    std::vector<Weak<DisplayObject>> way;
    for (; object; object = object->parent())
        way.emplace_back(object);
    return way;
}

DisplayObject* TouchProcessor::Touch::target() const {
    for (const Weak<DisplayObject>& place : way) {
        if (DisplayObject* object = place.get(); object && object->stage()) return object;
    }
    return nullptr;
}

void TouchProcessor::send(const Touch& touch, int id, TouchPhase phase) {
    if (DisplayObject* target = touch.target())
        target->raiseBubbling(TouchEvent::TOUCH, id, phase, touch.last, touch.start, touch.taps,
                              touch.isDrag);
}

void TouchProcessor::press(int id, Point place) {
    const double now = Loop::current().time();
    const bool isAgain =
        now - lastTapTime_ < DOUBLE_TAP_MILLISECONDS && distance(place, lastTap_) < DOUBLE_TAP_DISTANCE;
    taps_ = isAgain ? taps_ + 1 : 1;
    DisplayObject* target = stage_.hitTest(place);
    const Touch touch{wayFrom(target ? target : &stage_), place, place, taps_};
    touches_[id] = touch;
    send(touch, id, TouchPhase::BEGAN);
}

void TouchProcessor::move(int id, Point place) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) {
        if (id == 0) hover(place);
        return;
    }
    if (found->second.last == place) return;
    found->second.last = place;
    send(Touch(found->second), id, TouchPhase::MOVED);
}

void TouchProcessor::release(int id, Point place) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    Touch touch = found->second;
    touches_.erase(found);
    touch.last = place;
    lastTap_ = place;
    lastTapTime_ = Loop::current().time();
    send(touch, id, TouchPhase::ENDED);
    if (id == 0) hover(place);
}

void TouchProcessor::cancel(int id) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    const Touch touch = found->second;
    touches_.erase(found);
    send(touch, id, TouchPhase::CANCELLED);
}

void TouchProcessor::capture(int id, DisplayObject& target) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    found->second.isDrag = true;
    if (found->second.target() == &target) return;
    const Touch touch = found->second;
    found->second.way = wayFrom(&target);
    send(touch, id, TouchPhase::CANCELLED);
}

void TouchProcessor::hover(Point place) {
    hasMouse_ = true;
    DisplayObject* target = stage_.hitTest(place);
    hovered_.start = std::exchange(mouse_, place);
    hovered_.last = place;
    hovered_.taps = 0;
    if (const Touch old = hovered_; old.way.empty() || old.way.front().get() != target) {
        hovered_.way = wayFrom(target);
        send(old, 0, TouchPhase::HOVER_END);
    }
    send(Touch(hovered_), 0, TouchPhase::HOVER);
}

void TouchProcessor::refreshHover() {
    if (!hasMouse_ || touches_.contains(0)) return;
    const DisplayObject* hovered = hovered_.way.empty() ? nullptr : hovered_.way.front().get();
    if (stage_.hitTest(mouse_) != hovered) hover(mouse_);
}

bool TouchProcessor::isOver(const DisplayObject& object) const {
    return std::any_of(hovered_.way.begin(), hovered_.way.end(),
                       [&](const Weak<DisplayObject>& hovered) { return hovered.get() == &object; });
}

void TouchProcessor::wheel(Point place, double steps) {
    if (DisplayObject* target = stage_.hitTest(place)) target->raiseBubbling(WheelEvent::WHEEL, steps);
}

} // namespace poker
