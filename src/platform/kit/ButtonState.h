#pragma once

#include <array>
#include <cstdint>

#include "kit/Control.h"

namespace poker {

enum class ButtonState : std::uint8_t {
    UP,
    DOWN,
    HOVER,
    DISABLED,
    UP_SELECTED,
    DOWN_SELECTED,
    HOVER_SELECTED,
    DISABLED_SELECTED,
    ANY,         // where the state has nothing of its own
    ANY_SELECTED // the same while selected
};

constexpr bool isSelected(ButtonState state) {
    return state >= ButtonState::UP_SELECTED && state <= ButtonState::DISABLED_SELECTED;
}

// A skin or icon that looks different in each state.
class IStateObserver {
public:
    virtual ~IStateObserver() = default;
    virtual void onState(ButtonState state) = 0;
};

// A style with a value for some of the states.
template <class T>
class StateStyle {
public:
    Style<T>& at(ButtonState state) { return values_[static_cast<std::size_t>(state)]; }
    // The state's own value, else the one for disabled or selected states, else the one for any.
    const T& get(ButtonState state, bool (*isGiven)(const T&)) const {
        const T& own = values_[static_cast<std::size_t>(state)].value;
        if (isGiven(own)) return own;
        const T& disabled = values_[static_cast<std::size_t>(ButtonState::DISABLED)].value;
        if (state == ButtonState::DISABLED_SELECTED && isGiven(disabled)) return disabled;
        const T& selected = values_[static_cast<std::size_t>(ButtonState::ANY_SELECTED)].value;
        if (isSelected(state) && isGiven(selected)) return selected;
        return values_[static_cast<std::size_t>(ButtonState::ANY)].value;
    }

private:
    std::array<Style<T>, 10> values_;
};

} // namespace poker
