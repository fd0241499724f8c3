#pragma once

#include "display/Touch.h"
#include "kernel/Text.h"

namespace poker::controls {

enum class PanGestureRelativePosition : std::uint8_t { NONE, TOP, RIGHT, BOTTOM, LEFT };

// To which side the target has been pulled.
class PanEvent : public Event {
public:
    explicit PanEvent(EventType type, PanGestureRelativePosition pulledTo = PanGestureRelativePosition::NONE)
        : Event(type), side(pulledTo) {}
    PanGestureRelativePosition side;

    static constexpr EventName<PanEvent> BEGAN{"gestureBegan"};
    static constexpr EventName<PanEvent> CHANGED{"gestureChanged"};
    static constexpr EventName<PanEvent> ENDED{"gestureEnded"};
};

// A swipe over one object moves another, at half the finger's speed.
class PanGestureSlider : public EventDispatcher {
public:
    enum class Direction : std::uint8_t { NONE, VERTICAL, HORIZONTAL };

    explicit PanGestureSlider(DisplayObject& target);

    // How far a finger moves before the pan begins, in pixels of the screen.
    void setSlop(double slop) noexcept { slop_ = slop; }
    Direction direction() const noexcept { return direction_; }
    void setDirection(Direction direction) noexcept { direction_ = direction; }
    bool enabled() const noexcept { return isEnabled_; }
    void setEnabled(bool isEnabled);
    // What the pan moves.
    void setTargetSlide(const Ref<DisplayObject>& target);
    // Where the target rests on the stage, and the width or height that the sides are measured by.
    Rectangle slideBounds;
    // The share of it beyond which the target counts as pulled to a side.
    double dragBoundsPart = 0.15;
    // Refuses pans by the place where the finger came down.
    std::function<bool(Point onStage)> customHitTest;

    // Pixels of the screen from where the pan began; 0 outside one.
    double gestureOffset() const noexcept { return isPanning_ ? offset_ : 0; }
    void reset();

private:
    void onTouch(TouchEvent& event);
    void onMoved(TouchEvent& event);
    void onOrientationChange();
    void tell(const EventName<PanEvent>& name);

    Weak<DisplayObject> target_;
    Ref<DisplayObject> slide_;
    Ref<Registration> orientation_;
    double slop_ = 4;
    Direction direction_ = Direction::NONE;
    bool isEnabled_ = true;
    bool isPanning_ = false;
    int touch_ = -1;
    Point start_;
    double offset_ = 0;
};

} // namespace poker::controls
