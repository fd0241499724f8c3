#include "kit/ProgressBar.h"

namespace poker {

void ProgressBar::setValue(double value) {
    value = std::clamp(value, minimum_, std::max(minimum_, maximum_));
    if (value_ == value) return;
    value_ = value;
    invalidate(DATA);
    raiseBubbling(ControlEvent::CHANGE);
}
void ProgressBar::setMinimum(double minimum) {
    minimum_ = minimum;
    invalidate(DATA);
}
void ProgressBar::setMaximum(double maximum) {
    maximum_ = maximum;
    invalidate(DATA);
}

void ProgressBar::draw() {
    DisplayObject* background = backgroundSkin_->get();
    DisplayObject* fill = fillSkin_->get();
    if (isInvalid(SKIN)) {
        removeChildren();
        if (background) addChild(*backgroundSkin_);
        if (fill) addChild(*fillSkin_);
    }
    saveMeasurements(background ? background->width() : 0, background ? background->height() : 0);
    if (background) {
        background->setWidth(width());
        background->setHeight(height());
    }
    if (!fill) return;
    const double share = maximum_ > minimum_ ? (value_ - minimum_) / (maximum_ - minimum_) : 0;
    fill->moveTo(*padding_, *padding_);
    fill->setVisible(share > 0);
    fill->setHeight(height() - 2 * *padding_);
    fill->setWidth(std::max(0.01, share * (width() - 2 * *padding_)));
    layOutFill(*fill);
}

} // namespace poker
