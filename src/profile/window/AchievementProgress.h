#pragma once

#include "controls/View.h"

namespace poker::controls {
class ExtendedProgressBar;
}

namespace poker::player {
class AchievementsBundle;
struct AchievementModel;
} // namespace poker::player

namespace poker::profile {

// The level that a player works on; the last one when all are reached.
const player::AchievementModel& shownLevel(const player::AchievementsBundle& bundle);
// With its number.
Words captionOf(const player::AchievementModel& level);

// How far a player has come: his count over a bar, or that he is through.
class AchievementProgress final : public Styled<AchievementProgress, LayoutGroup> {
public:
    AchievementProgress();
    void show(const player::AchievementsBundle& bundle);

private:
    Ref<LayoutGroup> progress_;
    Ref<Label> count_;
    Ref<controls::ExtendedProgressBar> bar_;
    Ref<Label> complete_;
};

} // namespace poker::profile
