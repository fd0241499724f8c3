#include "foundation/Wiring.h"

#include "profile/AvatarMediator.h"
#include "profile/Styles.h"
#include "profile/window/AchievementsView.h"
#include "profile/window/BlackListView.h"
#include "profile/window/CollectionsView.h"
#include "profile/window/GiftsView.h"
#include "profile/window/OpenedProfilesView.h"
#include "profile/window/PopupUserProfile.h"
#include "profile/window/ZoomPopups.h"

namespace poker::profile {

void wire(foundation::Wiring& to) {
    to.classes.map<popup::Window<popup::ProfileOpening>>().toSingleton<popup::WindowOf<PopupUserProfile>>();
    to.views.map<Avatar>().toMediator<AvatarMediator>();
    to.views.map<PopupUserProfile>().toMediator<PopupUserProfileMediator>();
    to.views.map<GiftsView>().toMediator<GiftsViewMediator>();
    to.views.map<AchievementsView>().toMediator<AchievementsViewMediator>();
    to.views.map<CollectionsView>().toMediator<CollectionsViewMediator>();
    to.views.map<OpenedProfilesView>().toMediator<OpenedProfilesViewMediator>();
    to.views.map<BlackListView>().toMediator<BlackListViewMediator>();
    to.views.map<PopupAchievementItemView>().toMediator<PopupAchievementItemViewMediator>();
    to.views.map<PopupCollectionItemView>().toMediator<PopupCollectionItemViewMediator>();
    to.views.map<PopupScreenshotView>().toMediator<PopupScreenshotViewMediator>();
    to.looks.add(dressAmounts);
    to.looks.add(dressAvatars);
}

} // namespace poker::profile
