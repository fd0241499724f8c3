#include "bonus/wheel/WheelOfFortuneView.h"

#include "controls/View.h"
#include "profile/CurrencyStylerType.h"

namespace poker::bonus {

namespace {
constexpr double RING = 25; // from the ring's edge to the drum's
constexpr double ICON = 16;
} // namespace

WheelOfFortuneView::WheelOfFortuneView() {
    ring_ = add(make<WheelBackGround>(), CENTERED);
    wheel_ = add(make<Wheel>(), CENTERED);
    spin_ = add(make<Button>("", "style_name_button_spin"), CENTERED);
    spin_->setGap(TINY_INDENT);
    spin_->listen(ControlEvent::TRIGGERED, this, [this] {
        spin_->setEnabled(false);
        raise(ON_BUTTON_SPIN_TRIGGERED);
    });
    wheel_->listen(Wheel::ON_WHEEL_SPEED_UP, this, [this] { raise(ON_WHEEL_ROTATION_SPEED_UP); });
    wheel_->listen(Wheel::ON_WHEEL_SLOW_DOWN, this, [this] { raise(ON_WHEEL_ROTATION_END); });
    wheel_->listen(Wheel::ON_DARKNESS_BLINK_COMPLETE, this,
                   [this] { raise(ON_WHEEL_DARKNESS_BLINK_COMPLETE); });
}

void WheelOfFortuneView::setSpinPrice(int price) {
    const auto icon =
        make<Image>(profile::CurrencyStylerType::getTextureByCurrencyType(player::CurrencyType::COINS));
    icon->setScale(ICON / icon->width());
    spin_->setIcon(icon);
    spin_->setLabel(std::to_string(price));
}

void WheelOfFortuneView::setSpinFree() {
    spin_->setIcon(nullptr);
    spin_->setLabel("FREE");
}

void WheelOfFortuneView::layoutContent() {
    const double side = std::min(width(), height());
    ring_->setSize(side, side);
    wheel_->setSize(side - 2 * RING, side - 2 * RING);
}

} // namespace poker::bonus
