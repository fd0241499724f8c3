#include "popup/AbstractPopup.h"

#include "display/Touch.h"

namespace poker::popup {

void AbstractPopup::rest(double milliseconds) {
    if (resting_) resting_->remove();
    setTouchable(milliseconds <= 0);
    if (touchable()) return;
    resting_ = Loop::current().after(milliseconds, bind(this, [this] {
                                         setTouchable(true);
                                         // Who has tapped in vain taps again at once.
                                         if (stage() && stage()->touches) stage()->touches->forgetTaps();
                                     }));
}

} // namespace poker::popup
