#include "bonus/wheel/WheelBackGround.h"

#include <cmath>
#include <numbers>

#include "controls/View.h"

namespace poker::bonus {

WheelOfFortuneLamp::WheelOfFortuneLamp()
    : Image(picture("wheelOfFortune_lampOn")->texture()),
      on_(texture()),
      off_(picture("wheelOfFortune_lampOff")->texture()) {}

WheelBackGround::WheelBackGround() {
    setTouchable(false);
    for (Ref<Image>& quarter : quarters_) {
        quarter = picture("wheelOfFortune_circle");
        quarter->setPivot(quarter->width(), quarter->height());
        addChild(quarter);
    }
    for (Ref<WheelOfFortuneLamp>& lamp : lamps_) {
        lamp = make<WheelOfFortuneLamp>();
        addChild(lamp);
    }
    timer_->ticked.add(bind(this, &WheelBackGround::blink));
}

void WheelBackGround::draw() {
    saveMeasurements(0, 0);
    if (!isInvalid(SIZE)) return;
    using std::numbers::pi;
    const Point middle{width() / 2, height() / 2};
    for (std::size_t i = 0; i < quarters_.size(); ++i) {
        Image& quarter = *quarters_[i];
        quarter.setScale(middle.x / quarter.texture()->width());
        quarter.moveTo(middle.x, middle.y);
        quarter.setRotation(static_cast<double>(i) * pi / 2);
    }
    const double distance = middle.x - *lampsPadding_;
    for (std::size_t i = 0; i < lamps_.size(); ++i) {
        const double angle = static_cast<double>(i) * 2 * pi / LAMPS;
        lamps_[i]->setWidth(*lampSize_);
        lamps_[i]->setHeight(*lampSize_);
        lamps_[i]->moveTo(middle.x + distance * std::cos(angle) - *lampSize_ / 2,
                          middle.y - distance * std::sin(angle) - *lampSize_ / 2);
    }
}

void WheelBackGround::blink() {
    for (std::size_t i = 0; i < lamps_.size(); ++i) {
        const bool isOn = (static_cast<int>(i) + timer_->currentCount()) % 2 == 0;
        isOn ? lamps_[i]->turnOn() : lamps_[i]->turnOff();
    }
}

void WheelBackGround::dispose() {
    timer_->stop();
    Control::dispose();
}

} // namespace poker::bonus
