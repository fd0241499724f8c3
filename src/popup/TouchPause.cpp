#include "popup/TouchPause.h"

#include <algorithm>

#include "display/GpuStage.h"
#include "display/Touch.h"

namespace poker::popup {

void TouchPause::begin(double milliseconds) {
    latestEnd_ = Loop::current().time() + milliseconds;
    wait(milliseconds);
}

void TouchPause::beginUntilTapsStop() {
    constexpr double LONGEST = 5000;
    latestEnd_ = Loop::current().time() + LONGEST;
    wait(TIME_TO_LOOK);
}

void TouchPause::wait(double milliseconds) {
    if (end_) end_->remove();
    object_.setTouchable(milliseconds <= 0);
    if (!object_.touchable()) end_ = Loop::current().after(milliseconds, bind(&object_, [this] { end(); }));
}

void TouchPause::end() {
    const GpuStage* const stage = object_.stage();
    TouchProcessor* const touches = stage ? stage->touches : nullptr;
    const double sinceTap = touches ? touches->timeSincePressOn(object_) : INFINITY;
    const double left = std::min(TIME_TO_LOOK - sinceTap, latestEnd_ - Loop::current().time());
    if (left > 0) return wait(left);
    object_.setTouchable(true);
    // Taps that had no effect don't make the next one a double tap.
    if (touches) touches->forgetTaps();
}

} // namespace poker::popup
