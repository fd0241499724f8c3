#pragma once

#include <functional>

#include "display/Image.h"
#include "kit/Label.h"

namespace poker::controls {

// A duration as six flip digits: hours, minutes, seconds. It runs no clock of its own.
class TimerComponent : public Styled<TimerComponent, Control> {
public:
    using Factory = std::function<Ref<DisplayObject>()>;

    // Milliseconds; the digits that changed flip.
    void setEndDateTime(double milliseconds);

    void setItemBackGroundFactory(Factory factory) { setStyle(backgroundFactory_, std::move(factory)); }
    void setItemTimeLeftFactory(Factory factory) { setStyle(flapFactory_, std::move(factory)); }
    // Between digits, and what it is between their pairs.
    void setGap(double gap) { setStyle(gap_, gap); }
    void setExtraGap(double gap) { setStyle(extraGap_, gap); }
    void setCustomLabelStyleName(const std::string& name) { setStyle(labelStyle_, name); }

protected:
    void draw() override;

private:
    struct Cell {
        Ref<Label> label;
        Ref<DisplayObject> flap; // folds over the digit that changes
        double flapScale = 1;
        std::string digit; // that it shows or turns to
    };
    void makeCells();
    void flip(Cell& cell, const std::string& digit);

    double endDateTime_ = 0;
    Style<Factory> backgroundFactory_;
    Style<Factory> flapFactory_;
    Style<double> gap_{0};
    Style<double> extraGap_{0};
    Style<std::string> labelStyle_;
    std::vector<Cell> cells_;
};

} // namespace poker::controls
