#pragma once

#include "kit/Button.h"

namespace poker {

// A value between two ends, chosen by dragging a thumb. Raises "change".
class Slider : public Styled<Slider, Control> {
public:
    static constexpr const char* THUMB = "slider-thumb"; // style names of the parts
    static constexpr const char* MINIMUM_TRACK = "slider-minimum-track";
    static constexpr const char* MAXIMUM_TRACK = "slider-maximum-track";

    double minimum() const noexcept { return minimum_; }
    double maximum() const noexcept { return maximum_; }
    double step() const noexcept { return step_; }
    double value() const noexcept { return value_; }
    void setMinimum(double minimum);
    void setMaximum(double maximum);
    void setStep(double step);
    // Kept between the ends and on a step.
    void setValue(double value);

    bool isVertical() const noexcept { return *isVertical_; }
    void setVertical(bool isVertical) { setStyle(isVertical_, isVertical); }
    // Two tracks that meet at the thumb, or one behind it.
    void setSplitTrack(bool isSplit) { setStyle(isSplit_, isSplit); }
    // From the ends of the track to those of the thumb; negative lets its middle reach them.
    void setEndPadding(double minimum, double maximum) {
        setStyle(minimumPadding_, minimum);
        setStyle(maximumPadding_, maximum);
    }
    using TrackFactory = std::function<Ref<Button>()>;
    void setTrackFactories(TrackFactory minimum, TrackFactory maximum) {
        setStyle(minimumTrackFactory_, std::move(minimum));
        setStyle(maximumTrackFactory_, std::move(maximum));
    }
    void setThumbStyleName(const std::string& name) { setStyle(thumbStyleName_, name); }
    void setMinimumTrackStyleName(const std::string& name) { setStyle(minimumTrackStyleName_, name); }

protected:
    // Makes the parts anew when the styles changed, on top of all other children; then lays them out.
    void draw() override;
    // None before the first draw.
    Button* thumb() const noexcept { return thumb_.get(); }
    double minimumPadding() const { return *minimumPadding_; }
    double maximumPadding() const { return *maximumPadding_; }
    // The thumb comes to the finger.
    void onTrack(TouchEvent& event);

private:
    void makeParts();
    void onThumb(TouchEvent& event);
    void hold(const TouchEvent& event) const;
    double snapped(double value) const;
    double valueAt(Point place) const;

    double minimum_ = 0;
    double maximum_ = 0;
    double step_ = 0;
    double value_ = 0;
    Style<bool> isVertical_{false};
    Style<bool> isSplit_{false};
    Style<double> minimumPadding_{0};
    Style<double> maximumPadding_{0};
    Style<TrackFactory> minimumTrackFactory_;
    Style<TrackFactory> maximumTrackFactory_;
    Style<std::string> thumbStyleName_{THUMB};
    Style<std::string> minimumTrackStyleName_{MINIMUM_TRACK};
    Ref<Button> thumb_;
    Ref<Button> minimumTrack_;
    Ref<Button> maximumTrack_;
    Point trackSize_; // as the theme made it
    Point grip_;      // where the thumb was taken
};

} // namespace poker
