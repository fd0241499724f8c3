/*
 * Shows a player's achievements as tiles, two across and two down in view. The mediator fetches
 * the bundles, leaves out those that the player is not to see, adds the picture addresses and
 * hands the result to the view, whose rows fill themselves from it. A tap on a tile opens that
 * bundle in a popup.
 */
#include "profile/window/AchievementsView.h"

#include "assets/resources/ResourceService.h"
#include "profile/window/ZoomPopups.h"
#include "social/SocialService.h"

namespace poker::profile {

using player::AchievementsBundle;
using player::AchievementsBundles;

void AchievementViewListItemRenderer::initialize() {
    setMaxColumnCount(AchievementsView::COLUMNS_IN_VIEW);
    caption_ = add(make<Label>("", "style_label_myriad_pro_condensed_medium_mint_styles"),
                   {.center = 0, .top = DEFAULT_INDENT});
    add(progress_, {.center = 0, .bottom = DEFAULT_INDENT, .percentWidth = 80, .percentHeight = 20});
    // Hung between caption and progress, so the picture takes the height that these two leave.
    add(picture_, {.center = 0, .below = caption_, .above = progress_, .percentWidth = 60});
}

void AchievementViewListItemRenderer::commitData() {
    const auto& [bundle, pictureUrl] = item();
    caption_->setText(captionOf(shownLevel(*bundle)));
    progress_->show(*bundle);
    picture_->setUrl(pictureUrl);
}

AchievementsView::AchievementsView() {
    list().setArrangement({.columns = COLUMNS_IN_VIEW});
    // The height is read when a tile is set up and not when the view is built: a page 400 high
    // gives tiles of 200.
    showRows<AchievementViewListItemRenderer>(
        list(), achievements_, [this](auto& tile) { tile.setHeight(explicitHeight() / ROWS_IN_VIEW); });
}

void AchievementsViewMediator::initialize() {
    view->list().listen(AchievementViewListItemRenderer::TAPPED, this,
                        [this](const ShownAchievement& tapped) {
                            popups->showPopup<PopupAchievementItemView>(tapped.bundle);
                        });
    view->setShowLoadingBar(true);
    view->data.user->getAchievements().then(bind(this, &AchievementsViewMediator::onLoaded),
                                            bind(this, [this] { showLoadError(*view); }));
}

void AchievementsViewMediator::onLoaded(const AchievementsBundles& bundles) {
    std::vector<ShownAchievement> shown;
    // Filtered before the rows are made, so hidden bundles leave no gaps among the tiles.
    for (const Ref<AchievementsBundle>& bundle : bundles) {
        if (isShown(*bundle))
            shown.push_back({bundle, resources->getSmallAchievementURL(std::string(bundle->iconURL()))});
    }
    view->setShowLoadingBar(false);
    view->setAchievements(shown);
}

// The signed-in player doesn't see those that he can't get.
bool AchievementsViewMediator::isShown(const AchievementsBundle& bundle) const {
    // Another player's achievements are shown in full; the rules below concern one's own page.
    if (!view->data.user->isSignedIn()) return true;
    if (bundle.type() == "typeCompanySoul") return false;
    // From here on just group achievements are left, and the network decides: with "FB" they are
    // hidden, with a name not listed below they are shown.
    if (bundle.type() != "typeGroup") return true;
    const std::string network = social->socialNetType();
    return network != "GUEST" && network != "LOCAL" && network != "FB" && network != "GOOGLE_PLAY";
}

} // namespace poker::profile
