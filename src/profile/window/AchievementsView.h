/*
 * Declares the achievements page of a profile: a tile, the view that holds the tiles and the
 * mediator that loads them. Data runs one way, from the user's bundles through the mediator's
 * filter into ShownAchievement values, and from there into the tiles.
 */
#pragma once

#include "controls/RemoteImage.h"
#include "mvc/Mediator.h"
#include "player/achievements/AchievementType.h"
#include "profile/window/AchievementProgress.h"
#include "profile/window/ProfilePage.h"

namespace poker::assets {
class ResourceService;
}
namespace poker::popup {
class PopupManager;
}
namespace poker::social {
class SocialService;
}

namespace poker::profile {

// What a tile needs, with the picture's address already worked out, so that the tile itself needs
// no resource service.
struct ShownAchievement {
    Ref<player::AchievementsBundle> bundle;
    std::string pictureUrl;
};

class AchievementViewListItemRenderer final : public RowOf<AchievementViewListItemRenderer, ShownAchievement,
                                                           controls::ExtendedLayoutGroupListItemRenderer> {
    void initialize() override;
    void commitData() override;
    Ref<Label> caption_;
    Ref<controls::RemoteImage> picture_ = make<controls::RemoteImage>();
    Ref<AchievementProgress> progress_ = make<AchievementProgress>();
};

// What a player has achieved, or is about to.
class AchievementsView final : public ListPage {
public:
    // Used both for the list's arrangement and for the tile's own column limit, which have to
    // agree.
    static constexpr int COLUMNS_IN_VIEW = 2;
    static constexpr int ROWS_IN_VIEW = 2;

    AchievementsView();
    // Replaces whatever was shown; nothing is merged with the former tiles.
    void setAchievements(const std::vector<ShownAchievement>& achievements) {
        achievements_->reset(achievements);
    }

private:
    Ref<Items<ShownAchievement>> achievements_ = make<Items<ShownAchievement>>();
};

class AchievementsViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onLoaded(const player::AchievementsBundles& bundles);
    bool isShown(const player::AchievementsBundle& bundle) const;

    Inject<AchievementsView> view;
    Inject<social::SocialService> social;
    Inject<assets::ResourceService> resources;
    Inject<popup::PopupManager> popups;
};

} // namespace poker::profile
