#pragma once

#include <array>

#include "display/Image.h"
#include "kernel/Loop.h"
#include "kit/Control.h"

namespace poker::bonus {

class DecorLamp final : public Image {
public:
    enum Color : std::uint8_t { RED, BLUE, GRAY, GREEN };

    DecorLamp();
    void show(Color color) { setTexture(colors_.at(color)); }

private:
    std::array<Ref<Texture>, 4> colors_;
};

// The lamps at both sides of the slot machine. Red and blue change places until all flash for a win or a
// loss.
class LampPanel final : public Styled<LampPanel, Control> {
public:
    LampPanel();
    void animateWinLamp() { flash(DecorLamp::GREEN, 4000); }
    void animateLostLamp() { flash(DecorLamp::RED, 2000); }

protected:
    void draw() override;

private:
    void changeGarland();
    void flash(DecorLamp::Color color, int milliseconds);
    void changeFlash();

    std::array<Ref<DecorLamp>, 16> lamps_; // down the left column, then down the right one
    int changes_ = 0;
    DecorLamp::Color flashColor_ = DecorLamp::GRAY;
    Ref<Timer> garland_ = make<Timer>(500);
    Ref<Timer> flash_ = make<Timer>(200);
};

} // namespace poker::bonus
