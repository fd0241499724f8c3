#pragma once

#include <map>
#include <vector>

#include "display/DisplayEvent.h"
#include "display/Geometry.h"
#include "display/GpuStage.h"

namespace poker {

enum class TouchPhase : std::uint8_t { HOVER, HOVER_END, BEGAN, MOVED, ENDED, CANCELLED };

// A finger or the mouse on an object. It bubbles; its target stays the one that was touched first, wherever
// the finger goes.
class TouchEvent : public DisplayEvent {
public:
    TouchEvent(EventType type, int touchId, TouchPhase touchPhase, Point place, Point start, int taps,
               bool isDragged = false)
        : DisplayEvent(type),
          id(touchId),
          phase(touchPhase),
          onStage(place),
          startOnStage(start),
          tapCount(taps),
          isDrag(isDragged) {}

    int id;
    TouchPhase phase;
    Point onStage;
    Point startOnStage; // of a hover: where the mouse was before, the same if things moved under it
    int tapCount;       // 2 for a double tap
    bool isDrag;        // somebody follows the finger: its end is no tap

    Point in(const DisplayObject& object) const { return object.globalToLocal(onStage); }

    // Who answers taps takes the touch as it begins. False: somebody further in has it already.
    bool take() noexcept { return !std::exchange(isTaken_, true); }

    static constexpr EventName<TouchEvent> TOUCH{"touch"};

private:
    bool isTaken_ = false;
};

class WheelEvent : public DisplayEvent {
public:
    WheelEvent(EventType type, double steps) : DisplayEvent(type), steps(steps) {}
    double steps; // away from the player

    static constexpr EventName<WheelEvent> WHEEL{"wheel"};
};

// Turns what the pointers do on the stage into touches of its objects. Places are in stage units.
class TouchProcessor : public Object {
public:
    explicit TouchProcessor(GpuStage& stage) : stage_(stage) { stage.touches = this; }
    ~TouchProcessor() override { stage_.touches = nullptr; }

    void press(int id, Point place);
    void move(int id, Point place);
    void release(int id, Point place);
    void cancel(int id);
    // From now on the touch belongs to this object; the one that had it hears that it was cancelled.
    void capture(int id, DisplayObject& target);
    void wheel(Point place, double steps);
    // Where the mouse is, things may have moved under it.
    void refreshHover();
    // Whether the mouse is on the object or on something in it.
    bool isOver(const DisplayObject& object) const;

private:
    struct Touch {
        // From the object that was touched up to the stage. Should it go, the next one hears the rest.
        std::vector<Weak<DisplayObject>> way;
        Point start;
        Point last;
        int taps = 1;
        bool isDrag = false;

        DisplayObject* target() const;
    };
    static std::vector<Weak<DisplayObject>> wayFrom(DisplayObject* object);
    static void send(const Touch& touch, int id, TouchPhase phase);
    void hover(Point place);

    GpuStage& stage_;
    std::map<int, Touch> touches_;
    Touch hovered_;
    Point mouse_;
    Point lastTap_;
    double lastTapTime_ = -1e9;
    int taps_ = 0;
    bool hasMouse_ = false;
};

} // namespace poker
