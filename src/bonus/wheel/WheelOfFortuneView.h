#pragma once

#include "bonus/wheel/Wheel.h"
#include "bonus/wheel/WheelBackGround.h"
#include "popup/frame/BaseView.h"

namespace poker::bonus {

// What the pages of the bonus games are given.
struct MiniGameData {
    Text wheelType; // none: the paid wheel
};

// The wheel of fortune with its lamps, and in its hub the button that spins it.
class WheelOfFortuneView final : public Styled<WheelOfFortuneView, popup::PageWith<MiniGameData>> {
public:
    static constexpr const char* CAPTION = "WheelOfFortuneView";
    static constexpr EventName<ControlEvent> ON_BUTTON_SPIN_TRIGGERED{"on_button_spin_triggered"};
    static constexpr EventName<ControlEvent> ON_WHEEL_ROTATION_SPEED_UP{"on_wheel_rotation_speed_up"};
    static constexpr EventName<ControlEvent> ON_WHEEL_ROTATION_END{"on_wheel_rotation_end"};
    static constexpr EventName<ControlEvent> ON_WHEEL_DARKNESS_BLINK_COMPLETE{
        "on_wheel_darkness_blink_complete"};

    WheelOfFortuneView();

    void setPrizes(const std::vector<Bonus>& prizes) { wheel_->setPrizes(prizes); }
    void setSpinPrice(int price);
    void setSpinFree();
    bool isEnableSpinButton() const { return spin_->isEnabled(); }
    void setEnableSpinButton(bool isEnabled) { spin_->setEnabled(isEnabled); }

    void launchLamps() { ring_->launchLamps(); }
    void startDrumRotation() { wheel_->startDrumRotation(); }
    void stopDrumRotation() { wheel_->stopDrumRotation(); }
    void setWinnerLotData(int sectorId) { wheel_->setWinnerLotData(sectorId); }
    void runOut() { wheel_->runOut(); }
    void wheelDarknessBlink() { wheel_->wheelDarknessBlink(); }
    const Wheel& wheel() const { return *wheel_; }
    Button& spinButton() const { return *spin_; }

    // What the last spin has won, for the host.
    Bonus won;

protected:
    void layoutContent() override;

private:
    Ref<WheelBackGround> ring_;
    Ref<Wheel> wheel_;
    Ref<Button> spin_;
};

} // namespace poker::bonus
