#pragma once

#include "kit/Control.h"

namespace poker {

// A bar that fills from the left.
class ProgressBar : public Styled<ProgressBar, Control> {
public:
    double value() const noexcept { return value_; }
    void setValue(double value);
    void setMinimum(double minimum);
    void setMaximum(double maximum);
    void setBackgroundSkin(Ref<DisplayObject> skin) { setStyle(backgroundSkin_, std::move(skin), SKIN); }
    void setFillSkin(Ref<DisplayObject> skin) { setStyle(fillSkin_, std::move(skin), SKIN); }
    void setPadding(double padding) { setStyle(padding_, padding); }

protected:
    void draw() override;
    // After the fill has its place.
    virtual void layOutFill(DisplayObject&) {}
    double padding() const { return *padding_; }

private:
    double minimum_ = 0;
    double maximum_ = 1;
    double value_ = 0;
    Style<Ref<DisplayObject>> backgroundSkin_;
    Style<Ref<DisplayObject>> fillSkin_;
    Style<double> padding_{0};
};

} // namespace poker
