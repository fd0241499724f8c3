#pragma once

#include "display/Image.h"
#include "kit/Label.h"

namespace poker::controls {

// Two digits, each on a tile of its own.
class TimeBlock : public Styled<TimeBlock, Control> {
public:
    void setFirstNumber(const std::string& digit) { setProperty(digits_[0].text, digit); }
    void setSecondNumber(const std::string& digit) { setProperty(digits_[1].text, digit); }
    void setFirstBackGround(const Ref<Image>& tile) { setProperty(digits_[0].tile, tile, SKIN); }
    void setSecondBackGround(const Ref<Image>& tile) { setProperty(digits_[1].tile, tile, SKIN); }
    // Between the tiles.
    void setGap(double gap) { setStyle(gap_, gap); }
    void setLabelsStyleName(const std::string& name) { setStyle(labelsStyleName_, name); }

protected:
    void initialize() override;
    void draw() override;

private:
    struct Digit {
        std::string text = "0";
        Ref<Image> tile;
        Ref<Image> shownTile;
        Ref<Label> label;
    };
    Digit digits_[2];
    Style<double> gap_{1};
    Style<std::string> labelsStyleName_{"style_label_myriad_pro_semi_bold_tiny"};
};

// A colon: two square dots as wide as the block, at its top and at its bottom.
class DotsBlock : public Styled<DotsBlock, Control> {
public:
    void setColor(std::uint32_t color) { setStyle(color_, color); }
    // Between the dots, as long as the block has no size of its own.
    void setGap(double gap) { setStyle(gap_, gap); }

protected:
    void initialize() override;
    void draw() override;

private:
    Style<std::uint32_t> color_{0xFFFFFF};
    Style<double> gap_{5};
    Ref<Quad> dots_[2];
};

// A countdown's hours, minutes and seconds; whole days are dropped. It runs no clock of its own.
class TimerView : public Styled<TimerView, Control> {
public:
    void setTimeUTC(double milliseconds) { setProperty(timeUTC_, milliseconds); }
    // Between two pairs of digits.
    void setGap(double gap) { setStyle(gap_, gap); }
    void setLabelsStyleName(const std::string& name) { setStyle(labelsStyleName_, name); }

protected:
    void initialize() override;
    void draw() override;

private:
    double timeUTC_ = 0;
    Style<double> gap_{6};
    Style<std::string> labelsStyleName_;
    Ref<TimeBlock> blocks_[3]; // hours, minutes, seconds
    Ref<DotsBlock> colons_[2];
};

} // namespace poker::controls
