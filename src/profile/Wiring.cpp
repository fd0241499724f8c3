#include "foundation/Wiring.h"

#include "profile/AvatarMediator.h"
#include "profile/gifts/PopupGiftsShopView.h"
#include "profile/gifts/PopupReceivedGiftView.h"
#include "profile/gifts/PopupSendGiftView.h"
#include "profile/tops/PopupTopView.h"
#include "profile/window/AchievementsView.h"
#include "profile/window/BlackListView.h"
#include "profile/window/CollectionsView.h"
#include "profile/window/FriendsView.h"
#include "profile/window/FriendshipPopups.h"
#include "profile/window/GiftsView.h"
#include "profile/window/OpenedProfilesView.h"
#include "profile/window/PlayerActions.h"
#include "profile/window/PopupUnlockUserSocialView.h"
#include "profile/window/PopupUserProfile.h"
#include "profile/window/ProfileView.h"
#include "profile/window/ZoomPopups.h"

namespace poker::profile {

void dressAvatars(theme::Look& look);
void dressProfile(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.map<popup::Window<popup::ProfileOpening>>().toSingleton<popup::WindowOf<PopupUserProfile>>();
    to.classes.map<popup::Window<popup::TopPlayersOpening>>().toSingleton<popup::WindowOf<PopupTopView>>();
    to.classes.map<popup::Window<popup::GiftShopOpening>>()
        .toSingleton<popup::WindowOf<PopupGiftsShopView>>();
    to.classes.map<popup::Window<popup::ReceivedGiftOpening>>()
        .toSingleton<popup::WindowOf<PopupReceivedGiftView>>();
    to.classes.singletons<PlayerActions>();
    to.views.map<Avatar>().toMediator<AvatarMediator>();
    to.views.map<PopupUserProfile>().toMediator<PopupUserProfileMediator>();
    to.views.map<ProfileView>().toMediator<ProfileViewMediator>();
    to.views.map<GiftsView>().toMediator<GiftsViewMediator>();
    to.views.map<AchievementsView>().toMediator<AchievementsViewMediator>();
    to.views.map<CollectionsView>().toMediator<CollectionsViewMediator>();
    to.views.map<FriendsView>().toMediator<FriendsViewMediator>();
    to.views.map<OpenedProfilesView>().toMediator<OpenedProfilesViewMediator>();
    to.views.map<BlackListView>().toMediator<BlackListViewMediator>();
    to.views.map<PopupAddFriendView>().toMediator<PopupAddFriendViewMediator>();
    to.views.map<PopupRemoveFriendView>().toMediator<PopupRemoveFriendViewMediator>();
    to.views.map<PopupUnlockUserSocialView>().toMediator<PopupUnlockUserSocialViewMediator>();
    to.views.map<PopupAchievementItemView>().toMediator<PopupAchievementItemViewMediator>();
    to.views.map<PopupCollectionItemView>().toMediator<PopupCollectionItemViewMediator>();
    to.views.map<PopupScreenshotView>().toMediator<PopupScreenshotViewMediator>();
    to.views.map<PopupTopView>().toMediator<PopupTopViewMediator>();
    to.views.map<PopupGiftsShopView>().toMediator<PopupGiftsShopViewMediator>();
    to.views.map<PopupSendGiftView>().toMediator<PopupSendGiftViewMediator>();
    to.views.map<PopupReceivedGiftView>().toMediator<PopupReceivedGiftViewMediator>();
    to.looks.add(dressProfile);
    to.looks.add(dressAvatars);
}

} // namespace poker::profile
