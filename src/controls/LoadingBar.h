#pragma once

#include "display/Animator.h"
#include "display/Image.h"
#include "kit/Control.h"
#include "kit/Layout.h"

namespace poker::controls {

// A turning picture that marks a wait.
class LoadingBar : public Styled<LoadingBar, Control> {
public:
    enum class Direction : std::uint8_t { LEFT, RIGHT };

    // With the texture "loading_bar".
    LoadingBar();

    void show();
    void hide();
    bool isShowing() const noexcept { return isShowing_; }

    // Always square.
    void setWidth(double width) override { setBarSize(width); }
    void setHeight(double height) override { setBarSize(height); }
    void setSize(double width, double height);
    void setBarSize(double size);

    double timeRotation() const noexcept { return timeRotation_; }
    void setTimeRotation(double secondsPerTurn);
    void setDirection(Direction direction);
    void setColor(std::uint32_t color);
    void setTexture(const Ref<Texture>& texture);

protected:
    void draw() override;

private:
    void startTurning();

    Ref<Image> picture_;
    Ref<Tween> turning_;
    double timeRotation_ = 0.5;
    Direction direction_ = Direction::RIGHT;
    bool isShowing_ = false;
};

} // namespace poker::controls
