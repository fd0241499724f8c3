#include "popup/TouchPause.h"

#include "display/GpuStage.h"
#include "display/Touch.h"

namespace poker::popup {

void TouchPause::begin(double milliseconds, bool isUntilTapsStop) {
    if (end_) end_->remove();
    object_.setTouchable(milliseconds <= 0);
    if (object_.touchable()) return;
    end_ = Loop::current().after(
        milliseconds, bind(&object_, [this, isUntilTapsStop] {
            const GpuStage* const stage = object_.stage();
            TouchProcessor* const touches = stage ? stage->touches : nullptr;
            const double left =
                isUntilTapsStop && touches ? TIME_TO_LOOK - touches->timeSincePressOn(object_) : 0;
            if (left > 0) return begin(left, true);
            object_.setTouchable(true);
            // Taps that had no effect don't make the next one a double tap.
            if (touches) touches->forgetTaps();
        }));
}

} // namespace poker::popup
