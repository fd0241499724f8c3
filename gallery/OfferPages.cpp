/*
 * Shows the countdown timer of a sale three times in a centred column, with different times, label
 * styles and sizes.
 */
#include "Pages.h"
#include "controls/TimerView.h"
#include "controls/View.h"

// What the player is offered: the countdown of a sale.
namespace poker::gallery {

namespace {

Ref<DisplayObject> countdown(GpuStage&) {
    auto all = make<StageGroup>();
    auto rows = all->add(Column{.gap = LARGE_INDENT}, CENTERED);
    const auto add = [&](double time, const char* style, const Place& size) {
        auto timer = rows->add(make<controls::TimerView>(), size);
        timer->setLabelsStyleName(style);
        timer->setTimeUTC(time);
    };
    // Taken as milliseconds, the times are 1:02:03, 23:59:59 and 11:11:11, so the first tries
    // leading zeros and the second the last moment before a full day.
    add(3'723'000, "", {});
    add(86'399'000, "style_label_myriad_pro_semi_bold_medium", {.width = 130, .height = 26});
    add(40'271'000, "style_label_myriad_pro_semi_bold_small", {.width = 100, .height = 14});
    return all;
}

const bool isAdded = addPages([] { return std::vector<Page>{{"offers-countdown", countdown}}; });

} // namespace

} // namespace poker::gallery
