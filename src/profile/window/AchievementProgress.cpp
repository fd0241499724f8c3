/*
 * Turns a bundle of achievement levels into what a player sees of it: the level to show, its
 * caption, and either a count over a bar or a word that all is done. The first two are free
 * functions, so that a tile can build its caption from the same level that the bar measures.
 */
#include "profile/window/AchievementProgress.h"

#include "controls/Buttons.h"
#include "foundation/format/NumberFormatter.h"
#include "player/achievements/AchievementService.h"

namespace poker::profile {

using foundation::NumberFormatter;
using player::AchievementModel;
using player::AchievementsBundle;

const AchievementModel& shownLevel(const AchievementsBundle& bundle) {
    return *(bundle.isFinished() ? bundle.getLastLevelAchievement() : bundle.getCurrentLevelAchievement());
}

Words captionOf(const AchievementModel& level) {
    // The number goes in as a Roman numeral, so a progressId of 4 is read as IV.
    return phrase(player::AchievementService::getCaptionTag(std::string(level.captionTag), level.progressId),
                  NumberFormatter::arabicToRoman(static_cast<unsigned>(level.progressId)));
}

AchievementProgress::AchievementProgress() {
    // Both states are built once and share the same space; show() makes exactly one of them
    // visible.
    progress_ = add(
        Column{.gap = TINY_INDENT, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE},
        FILLING);
    count_ = progress_->add(make<Label>("", "theme_style_name_label_small_light_blue"));
    bar_ = progress_->add(make<controls::ExtendedProgressBar>(), {.percentWidth = 100});
    complete_ = add(make<Label>(phrase("popups.achievementItem.complete"),
                                "style_label_myriad_pro_semi_bold_small_yellow"),
                    CENTERED);
}

void AchievementProgress::show(const AchievementsBundle& bundle) {
    progress_->setVisible(!bundle.isFinished());
    complete_->setVisible(bundle.isFinished());
    // The hidden count and bar keep their former values, which show() overwrites before they are
    // seen again.
    if (bundle.isFinished()) return;
    constexpr int DIGITS = 10;
    const double goal = shownLevel(bundle).goalCount;
    count_->setText(NumberFormatter::format(bundle.progress(), DIGITS) + "/" +
                    NumberFormatter::format(goal, DIGITS));
    bar_->setMaximum(goal);
    bar_->setValue(bundle.progress());
}

} // namespace poker::profile
