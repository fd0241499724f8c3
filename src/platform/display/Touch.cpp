#include "display/Touch.h"

#include <algorithm>

#include "kernel/Loop.h"

namespace poker {

namespace {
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
        target->raiseBubbling(TouchEvent::TOUCH, id, phase, touch.last, touch.start, touch.tap.count,
                              touch.isDrag);
}

void TouchProcessor::sendToAnswer(const Touch& touch, int id, TouchPhase phase) {
    isAnswering_ = true;
    Loop::current().post(bind(this, &TouchProcessor::onAnswered));
    send(touch, id, phase);
}

void TouchProcessor::onAnswered() {
    isAnswering_ = false;
    for (Tapped& tap : taps_)
        tap.time = std::min(tap.time, Loop::current().time());
}

DisplayObject& TouchProcessor::objectAt(Point place) const {
    DisplayObject* const object = stage_.hitTest(place);
    return object ? *object : stage_;
}

TouchProcessor::Tapped TouchProcessor::tapAt(Point place) const {
    DisplayObject* const touched = &objectAt(place);
    DisplayObject* answering = touched;
    while (answering != &stage_ && !answering->hasListener(TouchEvent::TOUCH))
        answering = answering->parent();
    const bool isAnswered = answering != &stage_;
    DisplayObject* const object = isAnswered ? answering : touched;
    return {.place = place,
            .object = Weak<DisplayObject>(object),
            .parent = Weak<DisplayObject>(isAnswered ? object->parent() : nullptr),
            .type = &typeid(*object),
            .bounds = object->boundsIn(stage_),
            .arrivals = stage_.arrivals()};
}

bool TouchProcessor::isStillThere(const Tapped& tap) const {
    const auto isOld = [&tap](const DisplayObject* object) {
        return object && object->stage() && object->arrival() <= tap.arrivals;
    };
    const Tapped now = tapAt(tap.place);
    if (isOld(now.object.get()) || isOld(tap.object.get())) return now.object.get() == tap.object.get();
    // A list or a row of buttons that was written anew has an equal one in its place.
    return isOld(now.parent.get()) && now.parent.get() == tap.parent.get() && *now.type == *tap.type &&
           now.bounds == tap.bounds;
}

void TouchProcessor::press(int id, Point place) {
    const double now = lastPress_ = Loop::current().time();
    lastPressed_ = place;
    std::erase_if(taps_, [&](const Tapped& tap) { return now - tap.time >= DOUBLE_TAP_MILLISECONDS; });
    const auto first = std::find_if(taps_.begin(), taps_.end(), [&](const Tapped& tap) {
        return distance(place, tap.place) < DOUBLE_TAP_DISTANCE;
    });
    const bool isAgain = first != taps_.end();
    if (isAgain && !isStillThere(*first)) return;
    Touch touch{wayFrom(&objectAt(place)), place, place, tapAt(place)};
    if (isAgain) {
        const bool isNeighbour = touch.tap.object.get() != tapAt(first->place).object.get();
        if (!isNeighbour) touch.tap.count = first->count + 1;
        taps_.erase(first);
    }
    touches_[id] = touch;
    sendToAnswer(touch, id, TouchPhase::BEGAN);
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
    if (!touch.isDrag && distance(touch.start, place) < DOUBLE_TAP_DISTANCE) taps_.push_back(touch.tap);
    sendToAnswer(touch, id, TouchPhase::ENDED);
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
    hovered_.tap.count = 0;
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

double TouchProcessor::timeSincePressOn(const DisplayObject& object) const {
    return object.boundsIn(stage_).contains(lastPressed_) ? Loop::current().time() - lastPress_ : INFINITY;
}

bool TouchProcessor::isOver(const DisplayObject& object) const {
    return std::any_of(hovered_.way.begin(), hovered_.way.end(),
                       [&](const Weak<DisplayObject>& hovered) { return hovered.get() == &object; });
}

void TouchProcessor::wheel(Point place, double steps) {
    if (DisplayObject* target = stage_.hitTest(place)) target->raiseBubbling(WheelEvent::WHEEL, steps);
}

} // namespace poker
