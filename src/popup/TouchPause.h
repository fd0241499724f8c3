#pragma once

#include "display/DisplayObject.h"
#include "kernel/Loop.h"

namespace poker::popup {

// Something takes no touches for a while: what is pressed meanwhile was aimed at what lay there before.
class TouchPause {
public:
    static constexpr double TIME_TO_LOOK = 700; // milliseconds, in which the player sees what is new

    explicit TouchPause(DisplayObject& object) : object_(object) {}
    ~TouchPause() {
        if (end_) end_->remove();
    }
    TouchPause(const TouchPause&) = delete;
    // With 0 the pause ends at once. isUntilTapsStop: it goes on until the player has had TIME_TO_LOOK since
    // his last press there.
    void begin(double milliseconds, bool isUntilTapsStop = false);

private:
    DisplayObject& object_;
    Ref<Registration> end_;
};

} // namespace poker::popup
