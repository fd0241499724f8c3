#pragma once

#include <array>
#include <numbers>

#include "bonus/Bonus.h"
#include "display/Image.h"
#include "kit/LayoutGroup.h"

namespace poker::profile {
class CurrencyContainer;
}

namespace poker::bonus {

// The prize of a sector, written outwards along its middle.
class WheelOfFortuneLot final : public Styled<WheelOfFortuneLot, LayoutGroup> {
public:
    // What is neither money nor VIP days changes nothing.
    void setBonus(const Bonus& bonus);

private:
    Ref<Label> label_;
    Ref<profile::CurrencyContainer> amount_;
};

// What turns: the drum's face with its prizes.
class WheelContainer final : public DisplayContainer {
public:
    double wheelSpeed = 0; // radians per second
};

// The drum. It turns until it is told the sector on which to stop.
class Wheel final : public Styled<Wheel, Control> {
public:
    static constexpr EventName<ControlEvent> ON_WHEEL_SPEED_UP{"on_wheel_speed_up"};
    static constexpr EventName<ControlEvent> ON_WHEEL_SLOW_DOWN{"on_wheel_slow_down"};
    static constexpr EventName<ControlEvent> ON_DARKNESS_BLINK_COMPLETE{"on_darkness_blink_complete"};
    static constexpr int LOTS_NUM = 16;
    static constexpr double SECTOR = 2 * std::numbers::pi / LOTS_NUM;

    Wheel();
    // By sector, clockwise from the pointer.
    void setPrizes(const std::vector<Bonus>& prizes);

    void startDrumRotation();
    // At once, as if it had never turned.
    void stopDrumRotation();
    // Slows down until the middle of the sector is under the pointer.
    void setWinnerLotData(int sectorId);
    // Slows down until it stands between two sectors, as it did at first.
    void runOut() { slowDown(0); }
    void wheelDarknessBlink();

    double angle() const { return container_->rotation(); }

    double speedUpDuration = 0;                  // seconds
    double rotationSpeed = 4 * std::numbers::pi; // radians per second
    double slowDownDuration = 2;

protected:
    void draw() override;

private:
    void turn();
    void slowDown(double restAngle);

    Ref<WheelContainer> container_ = make<WheelContainer>();
    Ref<Image> drum_;
    std::array<Ref<WheelOfFortuneLot>, LOTS_NUM> lots_;
    Ref<Image> darkness_;
    Ref<Image> arrow_;
    double turnedUntil_ = 0; // milliseconds
};

} // namespace poker::bonus
