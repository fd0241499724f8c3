#include "kit/ToggleButton.h"

namespace poker {

void ToggleButton::setSelected(bool isSelected) {
    if (isSelected_ == isSelected) return;
    isSelected_ = isSelected;
    invalidate(SELECTED | STATE);
    raiseBubbling(ControlEvent::CHANGE);
}

void ToggleButton::trigger() {
    const Ref<ToggleButton> self(this);
    Button::trigger();
    if (isToggle_ && isEnabled()) setSelected(!isSelected_);
}

ButtonState ToggleButton::currentState() const {
    const ButtonState state = Button::currentState();
    if (!isSelected_) return state;
    return static_cast<ButtonState>(static_cast<int>(state) + static_cast<int>(ButtonState::UP_SELECTED));
}

void Radio::trigger() {
    const Ref<Radio> self(this);
    Button::trigger();
    if (isEnabled()) setSelected(true);
}

} // namespace poker
