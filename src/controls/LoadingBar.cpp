#include "controls/LoadingBar.h"

#include <numbers>

#include "assets/AssetUtil.h"

namespace poker::controls {

LoadingBar::LoadingBar()
    : picture_(make<Image>(assets::AssetUtil::getInstance()->getTexture("loading_bar"))) {
    setTouchable(false);
    picture_->centerPivot();
    picture_->setColor(0x00FFFF);
}

void LoadingBar::setSize(double width, double height) {
    if (width != height) throw ArgumentError("width and height must be equal");
    setBarSize(width);
}

void LoadingBar::setBarSize(double size) {
    Control::setWidth(size);
    Control::setHeight(size);
}

void LoadingBar::show() {
    if (isShowing_) return;
    isShowing_ = true;
    startTurning();
}

void LoadingBar::hide() {
    if (!isShowing_) return;
    isShowing_ = false;
    if (turning_) turning_->cancel();
    turning_ = nullptr;
    picture_->removeFromParent();
}

void LoadingBar::startTurning() {
    if (turning_) turning_->cancel();
    addChild(picture_);
    const double start = picture_->rotation();
    const double turn = 2 * std::numbers::pi * (direction_ == Direction::RIGHT ? 1 : -1);
    turning_ = Ref<Tween>(&Animator::current().tween(*picture_, timeRotation_));
    turning_->value(start, start + turn, bind(picture_.get(), &Image::setRotation))
        .ease(ease::linear)
        .repeat(-1);
}

void LoadingBar::setTimeRotation(double secondsPerTurn) {
    if (!(secondsPerTurn > 0)) throw ArgumentError("timeRotation cannot be NaN");
    if (timeRotation_ == secondsPerTurn) return;
    timeRotation_ = secondsPerTurn;
    if (isShowing_) startTurning();
}

void LoadingBar::setDirection(Direction direction) {
    if (direction_ == direction) return;
    direction_ = direction;
    if (isShowing_) startTurning();
}

void LoadingBar::setColor(std::uint32_t color) {
    picture_->setColor(color);
}

void LoadingBar::setTexture(const Ref<Texture>& texture) {
    picture_->setTexture(texture);
    picture_->readjustSize();
    picture_->centerPivot();
    invalidate(SIZE);
}

void LoadingBar::draw() {
    saveMeasurements(picture_->texture()->width(), picture_->texture()->height());
    picture_->setScale(width() / picture_->texture()->width());
    picture_->moveTo(width() / 2, height() / 2);
}

} // namespace poker::controls
