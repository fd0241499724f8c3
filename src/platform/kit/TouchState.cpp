#include "kit/TouchState.h"

#include "display/Touch.h"

namespace poker {

TouchState::TouchState(Control& control, Callback<ButtonState> changed)
    : control_(control), changed_(std::move(changed)) {
    control.listen(TouchEvent::TOUCH, this, &TouchState::onTouch);
    control.listen(DisplayEvent::REMOVED_FROM_STAGE, this, [this] { set(ButtonState::UP); });
}

void TouchState::set(ButtonState state) {
    if (std::exchange(state_, state) != state) changed_(state);
}

void TouchState::onTouch(TouchEvent& event) {
    const bool isInside = control_.localBounds().contains(event.in(control_));
    switch (event.phase) {
        case TouchPhase::HOVER: return set(ButtonState::HOVER);
        case TouchPhase::HOVER_END: // perhaps only from one child to the next
            if (!control_.stage()->touches->isOver(control_)) set(ButtonState::UP);
            return;
        case TouchPhase::BEGAN: return set(ButtonState::DOWN);
        case TouchPhase::MOVED: return set(isInside ? ButtonState::DOWN : ButtonState::UP);
        case TouchPhase::ENDED: // a finger is gone then, a mouse is still there
            return set(isInside && event.id == 0 ? ButtonState::HOVER : ButtonState::UP);
        case TouchPhase::CANCELLED: return set(ButtonState::UP);
    }
}

} // namespace poker
