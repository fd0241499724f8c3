#pragma once

#include <string>

#include "kernel/Event.h"

namespace poker {

// A finger or the mouse on the native stage, in native pixels.
class PointerEvent : public Event {
public:
    enum class Kind { MOVE, PRESS, RELEASE, WHEEL, CANCEL };

    PointerEvent(EventType type, Kind kind, int id, double x, double y, double wheel = 0)
        : Event(type), kind(kind), id(id), x(x), y(y), wheel(wheel) {}

    Kind kind;
    int id; // 0 the mouse, else a finger
    double x;
    double y;
    double wheel; // steps away from the player

    static constexpr EventName<PointerEvent> POINTER{"pointer"};
};

enum class Key {
    OTHER,
    BACK,
    ENTER,
    TAB,
    BACKSPACE,
    DELETE,
    LEFT,
    RIGHT,
    UP,
    DOWN,
    HOME,
    END,
    SPACE,
    F12,
    A,
    B,
    C,
    V,
    X,
    Z
};

// Listeners hear of a key by priority; one that has answered it says so.
class KeyEvent : public Event {
public:
    KeyEvent(EventType type, Key key, bool hasControl, bool hasShift)
        : Event(type), key(key), hasControl(hasControl), hasShift(hasShift) {}

    Key key;
    bool hasControl;
    bool hasShift;

    void preventDefault() noexcept { isDefaultPrevented_ = true; }
    bool isDefaultPrevented() const noexcept { return isDefaultPrevented_; }

    static constexpr EventName<KeyEvent> KEY_DOWN{"keyDown"};

private:
    bool isDefaultPrevented_ = false;
};

// Letters as the keyboard or the input method composed them.
class TextEvent : public Event {
public:
    TextEvent(EventType type, std::string text) : Event(type), text(std::move(text)) {}
    std::string text;

    static constexpr EventName<TextEvent> TEXT{"text"};
};

} // namespace poker
