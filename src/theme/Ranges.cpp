#include "controls/Buttons.h"
#include "controls/ExtendedSlider.h"
#include "controls/LoadingBar.h"
#include "controls/TimerComponent.h"
#include "kit/ProgressBar.h"
#include "theme/Look.h"

// Amounts and times: set by the player, or shown.
namespace poker::theme {

namespace {

using controls::SliderTrack;

constexpr Tints THUMB_TINTS{0x24ECFF, 0x24ECFF, 0x1FCBDB, 0x19AEBD, 0x24ECFF, 0x24ECFF, 0x1FCBDB, 0x19AEBD};

struct TrackStyle {
    const char* name;
    const char* picture;
    bool isVertical;
};
constexpr TrackStyle TRACKS[] = {
    {"zo-mobile-horizontal-slider-minimum-track", "slider_minimum_track", false},
    {"zo-mobile-horizontal-slider-maximum-track", "slider_maximum_track", false},
    {"zo-mobile-vertical-slider-minimum-track", "slider_minimum_track", true},
    {"zo-mobile-vertical-slider-maximum-track", "slider_maximum_track", true},
};

void dressTrack(SliderTrack& track, const Look& look, const TrackStyle& row) {
    const double width = row.isVertical ? TINY_INDENT : WIDE_CONTROL_SIZE;
    const double height = row.isVertical ? WIDE_CONTROL_SIZE : TINY_INDENT;
    track.setSkin(look.skin(row.picture, PLAIN, width, height));
    track.setHasLabel(false);
    track.setSize(row.isVertical ? CONTROL_SIZE : 1.0, row.isVertical ? 1.0 : CONTROL_SIZE);
    track.setVertical(row.isVertical);
}

void registerSliders(Look& look) {
    look.style<Slider>("", [](Slider& slider, const Look&) {
        slider.setSplitTrack(true);
        slider.setEndPadding(-GRID_SIZE / 2, -GRID_SIZE / 2);
        const std::size_t first = slider.isVertical() ? 2 : 0;
        const auto makeTrack = [](const char* name) {
            return [name] {
                auto track = make<SliderTrack>();
                track->setStyleName(name);
                return track;
            };
        };
        slider.setTrackFactories(makeTrack(TRACKS[first].name), makeTrack(TRACKS[first + 1].name));
    });
    for (const TrackStyle& row : TRACKS) {
        look.style<SliderTrack>(
            row.name, [&row](SliderTrack& track, const Look& with) { dressTrack(track, with, row); });
    }
    look.style<Button>(Slider::THUMB, [](Button& thumb, const Look& with) {
        thumb.setSkin(with.skin("slider_thumb", THUMB_TINTS, GRID_SIZE, GRID_SIZE));
        thumb.setHasLabel(false);
        thumb.setScaleWhenDown(0.99);
    });
    look.style<Slider>("theme_style_name_alternate_slider", [](Slider& slider, const Look&) {
        slider.setSplitTrack(false);
        slider.setThumbStyleName("alternate_style_name_slider_thumb");
        slider.setMinimumTrackStyleName("alternate_style_name_horizontal_slider_minimum_track");
    });
    look.style<Button>("alternate_style_name_slider_thumb", [](Button& thumb, const Look& with) {
        thumb.setSkin(with.skin("alternate_scroll_bar_thumb", PLAIN, DEFAULT_INDENT, DEFAULT_INDENT));
        thumb.setHasLabel(false);
        thumb.setMinTouchWidth(GRID_SIZE);
        thumb.setMinTouchHeight(GRID_SIZE);
    });
    look.style<Button>("alternate_style_name_horizontal_slider_minimum_track",
                       [](Button& track, const Look& with) {
                           const auto skin = with.assets().getScale3Image("alternate_scroll_bar_track");
                           skin->setWidth(WIDE_CONTROL_SIZE);
                           skin->setHeight(DEFAULT_INDENT);
                           track.setSkin(skin);
                           track.setHasLabel(false);
                           track.setTouchable(false);
                       });
    look.style<controls::ExtendedSlider>(
        "", [](controls::ExtendedSlider& slider, const Look&) { slider.setGap(GRID_SIZE / 2); });
}

void registerSteppers(Look& look) {
    look.style<NumericStepper>(
        controls::ExtendedSlider::DEFAULT_NUMERIC_STEPPER_STYLE_NAME,
        [](NumericStepper& stepper, const Look& with) {
            const auto makeArrow = [&with](const char* picture) {
                return [look = Ref<const Look>(&with), picture] {
                    auto button = make<Button>();
                    button->setHasLabel(false);
                    button->setSkin(look->icon(picture, CONTROL_SIZE, GRAY_HOVER_TINTS));
                    return button;
                };
            };
            stepper.setButtonFactories(makeArrow("arrow_color"), makeArrow("arrow_color_right"));
        });
}

void dressProgress(ProgressBar& bar, const Look& look) {
    const auto background = look.image("progress_bar_background_skin");
    background->setWidth(WIDE_CONTROL_SIZE);
    background->setHeight(8);
    bar.setBackgroundSkin(background);
    bar.setFillSkin(look.image("progress_bar_fill_skin"));
    bar.setPadding(1);
}

void dressTimer(controls::TimerComponent& timer, const Look& look) {
    const auto makePart = [&look](const char* picture) {
        return [with = Ref<const Look>(&look), picture] { return with->assets().getScale9Image(picture); };
    };
    timer.setItemBackGroundFactory(makePart("hour_bonus_bg_skin"));
    timer.setItemTimeLeftFactory(makePart("hour_bonus_time_left_bg_skin"));
    timer.setGap(1);
    timer.setExtraGap(GAP);
    timer.setCustomLabelStyleName("style_label_myriad_pro_semi_bold_medium_centered");
}

} // namespace

void registerRanges(Look& look) {
    registerSliders(look);
    registerSteppers(look);
    look.style<ProgressBar>("", dressProgress);
    look.style<controls::ExtendedProgressBar>("", [](controls::ExtendedProgressBar& bar, const Look& with) {
        dressProgress(bar, with);
        bar.setMaskTexture(with.texture("progress_bar_background_skin"));
    });
    look.style<controls::LoadingBar>("", [](controls::LoadingBar& bar, const Look&) { bar.setWidth(10); });
    look.style<controls::TimerComponent>("", dressTimer);
}

} // namespace poker::theme
