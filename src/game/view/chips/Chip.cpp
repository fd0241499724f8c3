#include "game/view/chips/Chip.h"

#include <algorithm>
#include "display/Animator.h"

#include "controls/View.h"
#include "kernel/Error.h"
#include "kernel/Number.h"

namespace poker::game {

double Chip::markerOf(double amount) {
    const auto* above = std::ranges::upper_bound(AMOUNT_MARKERS, amount);
    return above == std::begin(AMOUNT_MARKERS) ? *above : *(above - 1);
}

void Chip::setAmount(double amount) {
    if (!(amount > 0)) throw ArgumentError("value is invalid: " + numberText(amount));
    amount_ = amount;
    const double marker = markerOf(amount);
    if (marker == marker_) return;
    marker_ = marker;
    const Ref<Image> image = picture("chips_" + numberText(marker));
    if (image_) image_->dispose();
    image_ = image;
    image_->setScale(size_ / image_->width());
    addChild(image_);
}

void Chip::clear() {
    amount_ = NAN;
    moveTo(0, 0);
    setScale(1);
    setAlpha(1);
    removeFromParent();
}

Tween& Chip::flyIn(Point from, Point to, double seconds) {
    return Animator::current()
        .tween(*this, seconds)
        .fromTo(property::X, from.x, to.x)
        .fromTo(property::Y, from.y, to.y)
        .fromTo(property::ALPHA, 0, 1);
}

} // namespace poker::game
