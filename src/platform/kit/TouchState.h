#pragma once

#include "kit/ButtonState.h"
#include "kit/Control.h"

namespace poker {

class TouchEvent;

// Tells how the pointer is on any control, its children included: up, hover or down.
//
//     Ref<TouchState> touch_ = make<TouchState>(*this, bind(this, [this] { invalidate(STATE); }));
class TouchState : public Object {
public:
    TouchState(Control& control, Callback<ButtonState> changed);
    ButtonState state() const noexcept { return state_; }

private:
    void onTouch(TouchEvent& event);
    void set(ButtonState state);

    Control& control_; // owns this
    Callback<ButtonState> changed_;
    ButtonState state_ = ButtonState::UP;
};

} // namespace poker
