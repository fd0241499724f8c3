#pragma once

#include "kit/Button.h"

namespace poker {

// A button that stays selected until it is tapped again. Raises "change".
class ToggleButton : public Styled<ToggleButton, Button> {
public:
    using Styled::Styled;

    bool isSelected() const noexcept { return isSelected_; }
    void setSelected(bool isSelected);
    // Whether a tap changes the selection; a group or tab bar may decide itself.
    void setToggle(bool isToggle) noexcept { isToggle_ = isToggle; }

protected:
    void trigger() override;
    ButtonState currentState() const override;

private:
    bool isSelected_ = false;
    bool isToggle_ = true;
};

// A box with a mark.
class Check : public Styled<Check, ToggleButton> {
public:
    using Styled::Styled;
};

// One of a group; a tap never deselects it.
class Radio : public Styled<Radio, ToggleButton> {
public:
    using Styled::Styled;

protected:
    void trigger() override;
};

} // namespace poker
