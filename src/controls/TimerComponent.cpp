#include "controls/TimerComponent.h"

#include <cmath>

#include "assets/AssetUtil.h"
#include "display/Animator.h"
#include "kernel/Number.h"

namespace poker::controls {

namespace {
constexpr double FLIP_SECONDS = 0.2;
constexpr std::size_t DIGITS = 6;

std::string digitsOf(double milliseconds) {
    const int seconds = toInt32(std::fmod(std::max(0.0, milliseconds) / 1000, 86400));
    char text[40];
    std::snprintf(text, sizeof text, "%02d%02d%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
    return text;
}
} // namespace

void TimerComponent::setEndDateTime(double milliseconds) {
    setProperty(endDateTime_, milliseconds);
}

void TimerComponent::makeCells() {
    cells_.clear();
    while (numChildren() > 0)
        childAt(0)->dispose();
    const auto make_ = [](const Factory& factory) {
        return factory ? factory() : Ref<DisplayObject>(make<Quad>(1, 1, 0xFF0000));
    };
    const double cellWidth = (width() - 3 * *gap_ - 2 * *extraGap_) / DIGITS;
    double x = 0;
    for (std::size_t i = 0; i < DIGITS; ++i) {
        const Ref<DisplayObject> background = make_(*backgroundFactory_);
        background->setWidth(cellWidth);
        background->setHeight(height());
        background->setX(x);
        addChild(background);

        Cell cell{make<Label>(), make_(*flapFactory_), 1, {}};
        cell.label->setStyleName(*labelStyle_);
        cell.label->setWidth(cellWidth);
        cell.label->setX(x);
        addChild(cell.label);

        cell.flap->setWidth(cellWidth);
        cell.flap->setHeight(height() / 2);
        cell.flapScale = cell.flap->scaleY();
        cell.flap->setPivot(0, cell.flap->localBounds().height);
        cell.flap->moveTo(x, height() / 2);
        cell.flap->setAlpha(0.9);
        cell.flap->setVisible(false);
        addChild(cell.flap);

        auto line = make<Image>(assets::AssetUtil::getInstance()->getTexture("hour_bonus_line"));
        line->setWidth(cellWidth);
        line->moveTo(x, (height() - line->height()) / 2);
        addChild(line);
        cells_.push_back(std::move(cell));
        x += cellWidth + (i == 1 || i == 3 ? *extraGap_ : *gap_);
    }
}

void TimerComponent::flip(Cell& cell, const std::string& digit) {
    if (cell.digit == digit) return;
    if (std::exchange(cell.digit, digit).empty()) return cell.label->setText(digit);
    // Down onto the middle line, the new digit, and on over the lower half.
    DisplayObject& flap = *cell.flap;
    Animator::current().cancelTweensOf(flap);
    flap.setVisible(true);
    flap.setScaleY(cell.flapScale);
    Animator::current()
        .tween(flap, FLIP_SECONDS)
        .to(property::SCALE_Y, 0.1 * cell.flapScale)
        .onComplete(bind(this, [&flap, label = cell.label, digit, scale = cell.flapScale] {
            label->setText(digit);
            Animator::current()
                .tween(flap, FLIP_SECONDS)
                .to(property::SCALE_Y, -scale)
                .onComplete(bind(&flap, [&flap, scale] {
                    flap.setVisible(false);
                    flap.setScaleY(scale);
                }));
        }));
}

void TimerComponent::draw() {
    saveMeasurements(0, 0);
    if (isInvalid(STYLES)) makeCells();
    const std::string digits = digitsOf(endDateTime_);
    for (std::size_t i = 0; i < DIGITS; ++i) {
        Label& label = *cells_[i].label;
        flip(cells_[i], digits.substr(i, 1));
        label.validate();
        label.setY((height() - label.height()) / 2);
    }
}

} // namespace poker::controls
