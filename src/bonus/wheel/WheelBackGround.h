#pragma once

#include <array>

#include "display/Image.h"
#include "kernel/Loop.h"
#include "kit/Control.h"

namespace poker::bonus {

// One of the lights round the wheel, as large as it is made.
class WheelOfFortuneLamp final : public Image {
public:
    WheelOfFortuneLamp();
    void turnOn() { setTexture(on_); }
    void turnOff() { setTexture(off_); }

private:
    Ref<Texture> on_;
    Ref<Texture> off_;
};

// The ring round the drum. Every other lamp is on, and each second it is the others' turn.
class WheelBackGround final : public Styled<WheelBackGround, Control> {
public:
    static constexpr int LAMPS = 64;

    WheelBackGround();
    void launchLamps() {
        if (!timer_->isRunning()) timer_->start();
    }
    void setLampSize(double size) { setStyle(lampSize_, size, SIZE); }
    // From the ring's edge to the middles of the lamps.
    void setLampsPadding(double padding) { setStyle(lampsPadding_, padding, SIZE); }

    void dispose() override;

protected:
    void draw() override;

private:
    void blink();

    Style<double> lampSize_{10};
    Style<double> lampsPadding_{20};
    std::array<Ref<Image>, 4> quarters_;
    std::array<Ref<WheelOfFortuneLamp>, LAMPS> lamps_;
    Ref<Timer> timer_ = make<Timer>(1000);
};

} // namespace poker::bonus
