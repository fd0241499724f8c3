#pragma once

#include "display/DisplayEvent.h"
#include "kit/Words.h"

namespace poker::game {

// A press of one of the panel's buttons, or another bet.
class ActionPanelEvent : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;

    static constexpr EventName<ActionPanelEvent> FOLD{"fold_button_type"};
    static constexpr EventName<ActionPanelEvent> CHECK_CALL{"check_call_button_type"};
    static constexpr EventName<ActionPanelEvent> BET_RAISE{"bet_raise_button_type"};
    static constexpr EventName<ActionPanelEvent> SHOW{"show_button_type"};
    static constexpr EventName<ActionPanelEvent> MUCK{"muck_button_type"};
    static constexpr EventName<ActionPanelEvent> ON_BET_CHANGE{"on_bet_change"};
};

// A bet in proportion to the pot was chosen.
class BetPresetEvent : public DisplayEvent {
public:
    BetPresetEvent(EventType type, std::string presetName)
        : DisplayEvent(type), preset(std::move(presetName)) {}
    std::string preset;

    static constexpr EventName<BetPresetEvent> ON_BET_CHANGE_TRIGGERED_VALUE{"on_bet_change_triggered_value"};
};

// The presets.
struct BetPoint {
    static constexpr const char* FIVE = "point_five";
    static constexpr const char* SEVEN_FIVE = "point_seven_five";
    static constexpr const char* BANK = "point_bank";
    static constexpr const char* ALL_IN = "point_all_in";
};

// Where the seated player acts. It shows one of three rows of buttons, or none, and decides nothing.
class IActionPanelView {
public:
    // What the player can choose beforehand, by the index of its toggle.
    enum AutoAction { NO_AUTO_ACTION = -1, CHECK_FOLD, CHECK_CALL_ALLIN, CALL_ANY_CHECK };

    virtual ~IActionPanelView() = default;
    virtual void setEnableBetRaiseButton(bool isEnabled) = 0;
    virtual void setBetPanelEnabled(bool isEnabled) = 0;
    virtual void setBetRaiseButtonText(Words text) = 0;
    virtual int autoActionSelectedIndex() const = 0;
    virtual void setCheckCallButtonText(Words text) = 0;
    virtual void setCheckCallAllInAutoActionButtonText(Words text) = 0;
    virtual double betValue() const = 0;
    virtual void setEnableSlider(bool isEnabled) = 0;
    virtual void showActionPanel() = 0;
    virtual void hideActionPanel() = 0;
    virtual void showActionShowDownPanel() = 0;
    virtual void showAutoActionPanel() = 0;
    virtual void resetAutoActionSelected() = 0;
    virtual void updateSlider(double minimum, double maximum, double step, double value) = 0;
    virtual void updateButtonPoint(const std::string& name, bool isEnabled, double value) = 0;
};

} // namespace poker::game
