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
    // With 0 it ends at once.
    void begin(double milliseconds);
    // Until the player has had TIME_TO_LOOK since his last tap there, but not for ever: to a player who goes
    // on tapping, the keys would seem dead.
    void beginUntilTapsStop();

private:
    void wait(double milliseconds);
    void end();

    DisplayObject& object_;
    double latestEnd_ = 0;
    Ref<Registration> end_;
};

} // namespace poker::popup
