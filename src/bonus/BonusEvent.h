#pragma once

#include "kernel/Event.h"

namespace poker::bonus {

struct AutomateContract;
struct AutomateLaunch;
struct BonusCollection;
struct WheelSpin;
struct WheelSpinContract;

// Bonuses, wheel of fortune, slot machine.
class BonusEvent : public Event {
public:
    explicit BonusEvent(EventType type, Any data = {}) : Event(type), data_(std::move(data)) {}
    const Any& data() const noexcept { return data_; }

    static constexpr EventName<BonusEvent, BonusCollection> ON_COLLECT_BONUS{"on_collect_bonus"};
    static constexpr EventName<BonusEvent> ON_BONUS_COLLECTED{"on_bonus_collected"};
    static constexpr EventName<BonusEvent> ON_INITIALIZE_BONUS{"on_initialize_bonus"};
    static constexpr EventName<BonusEvent, WheelSpin> ON_WHEEL_SPIN{"on_wheel_spin"};
    static constexpr EventName<BonusEvent, WheelSpinContract> ON_WHEEL_SPIN_RESULT{"on_wheel_spin_result"};
    static constexpr EventName<BonusEvent> ON_WHEEL_SPIN_ERROR{"on_wheel_spin_error"};
    static constexpr EventName<BonusEvent, AutomateLaunch> LAUNCH_AUTOMATE{"on_launch_automate"};
    static constexpr EventName<BonusEvent, AutomateContract> LAUNCH_AUTOMATE_RESULT{"launch_automate_result"};
    static constexpr EventName<BonusEvent> LAUNCH_AUTOMATE_ERROR{"launch_automate_error"};

private:
    Any data_;
};

} // namespace poker::bonus
