#pragma once

#include "controls/View.h"

namespace poker::game {

// What a player can do about his seat and his table. Lies in the drawer of the game screen.
class GameSidePanelView final : public LayoutGroup {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_EXIT_TRIGGERED{"on_button_exit_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_LEAVE_TRIGGERED{"on_button_leave_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_AWAY_TRIGGERED{"on_button_away_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_REBUY_TRIGGERED{"on_button_rebuy_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_SETTINGS_TRIGGERED{"on_button_settings_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_SCREENSHOT_TRIGGERED{"on_button_screenshot_triggered"};

    GameSidePanelView();

    // The buttons act only in the open drawer.
    void onOpenDrawer() noexcept { isOpen_ = true; }
    void onCloseDrawer();

    void setLeaveButtonEnabled(bool isEnabled) { leave_->setEnabled(isEnabled); }
    void setAwayButtonEnabled(bool isEnabled) { away_->setEnabled(isEnabled); }
    void setRebuyButtonEnabled(bool isEnabled) { rebuy_->setEnabled(isEnabled); }

    // Until another button is pressed or the drawer closes, the back key means exit, and the exit button
    // blinks.
    void delayedBlinkExitButton(double delay = 0);
    void clearBlinkExitButtonTween();

private:
    Ref<Button> addButton(const std::string& name);
    void raiseOnTap(Button& button, const EventName<ControlEvent>& event);

    Ref<Button> exit_;
    Ref<Button> leave_;
    Ref<Button> away_;
    Ref<Button> rebuy_;
    Ref<Quad> highlight_; // of the exit
    bool isOpen_ = false;
};

} // namespace poker::game
