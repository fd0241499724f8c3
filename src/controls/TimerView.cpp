#include "controls/TimerView.h"

#include "controls/View.h"
#include "foundation/format/DateTimeFormatter.h"
#include "kit/ReplaceChild.h"

namespace poker::controls {

namespace {
constexpr double DOT = 2;
constexpr double TILE_WIDTH = 14;
constexpr double TILE_HEIGHT = 20;
} // namespace

void TimeBlock::initialize() {
    for (Digit& digit : digits_) {
        digit.label = make<Label>();
        addChild(digit.label);
    }
}

void TimeBlock::draw() {
    saveMeasurements(2 * TILE_WIDTH + *gap_, TILE_HEIGHT);
    const double tileWidth = (width() - *gap_) / 2;
    double x = 0;
    for (Digit& digit : digits_) {
        replaceChild(*this, digit.shownTile, digit.tile, 0);
        if (digit.tile) {
            digit.tile->setWidth(tileWidth);
            digit.tile->setHeight(height());
            digit.tile->setX(x);
        }
        if (isInvalid(STYLES)) digit.label->setStyleName(*labelsStyleName_);
        digit.label->setText(digit.text);
        digit.label->validate();
        digit.label->moveTo(x + (tileWidth - digit.label->width()) / 2,
                            (height() - digit.label->height()) / 2);
        x += tileWidth + *gap_;
    }
}

void DotsBlock::initialize() {
    for (Ref<Quad>& dot : dots_) {
        dot = make<Quad>(DOT, DOT);
        addChild(dot);
    }
}

void DotsBlock::draw() {
    saveMeasurements(DOT, 2 * DOT + *gap_);
    for (const Ref<Quad>& dot : dots_) {
        dot->setColor(*color_);
        dot->setWidth(width());
        dot->setHeight(width());
    }
    dots_[1]->setY(height() - width());
}

void TimerView::initialize() {
    for (Ref<TimeBlock>& block : blocks_) {
        block = make<TimeBlock>();
        block->setFirstBackGround(scale9("actionCountDown_green"));
        block->setSecondBackGround(scale9("actionCountDown_green"));
        addChild(block);
    }
    for (Ref<DotsBlock>& colon : colons_) {
        colon = make<DotsBlock>();
        addChild(colon);
    }
}

void TimerView::draw() {
    saveMeasurements(6 * TILE_WIDTH + 3 + 2 * *gap_, TILE_HEIGHT);
    const std::string digits = foundation::DateTimeFormatter::patternFormatUTC(timeUTC_, "HHmmss");
    const double blockWidth = (width() - 2 * *gap_) / 3;
    for (std::size_t i = 0; i < 3; ++i) {
        TimeBlock& block = *blocks_[i];
        if (!labelsStyleName_->empty()) block.setLabelsStyleName(*labelsStyleName_);
        block.setFirstNumber(digits.substr(2 * i, 1));
        block.setSecondNumber(digits.substr(2 * i + 1, 1));
        block.setSize(blockWidth, height());
        block.setX(static_cast<double>(i) * (blockWidth + *gap_));
    }
    for (std::size_t i = 0; i < 2; ++i) {
        DotsBlock& colon = *colons_[i];
        colon.setSize(*gap_ / 3, height() / 2);
        colon.moveTo(blocks_[i + 1]->x() - *gap_ * 2 / 3, height() / 4);
    }
}

} // namespace poker::controls
