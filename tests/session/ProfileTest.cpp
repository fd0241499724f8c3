#include "Friendships.h"
#include "chat/ChatBlackListService.h"
#include "kit/Button.h"
#include "notifications/NotificationService.h"
#include "player/collections/CollectionsService.h"
#include "player/collections/UserCollectionsModel.h"
#include "player/friends/FriendNotifications.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/UserProfileModel.h"
#include "profile/window/BlackListView.h"
#include "profile/window/CollectionsView.h"
#include "profile/window/FriendshipPopups.h"
#include "profile/window/PopupUnlockUserSocialView.h"
#include "profile/window/PopupUserProfile.h"
#include "profile/window/ProfileView.h"
#include "support/TestFlowWindows.h"

using namespace poker;
using namespace poker::profile;
using player::UserBaseModel;

namespace {

// The window of a player, with all that stands behind it.
struct ProfileTest : TestFlowWindows {
    player::UserFriendsModel& friends() { return session.get<player::UserApplicationModel>()->friends(); }
    bool open(const Ref<UserBaseModel>& user) {
        session.get<popup::Window<popup::ProfileOpening>>()->open({.user = user});
        return soon([&] { return static_cast<bool>(button(ProfileView::BUTTON_RESPECT)); });
    }
    void openOwn(const char* page) {
        session.get<popup::Window<popup::ProfileOpening>>()->open(
            {.user = session.get<player::UserApplicationModel>(), .openPage = page});
        // There is no theme, and the tabs would leave no room for the page.
        popups->getPopup<PopupUserProfile>()->setSidePanelWidth(40);
    }
    template <class Popup>
    void answerYes() {
        const auto question = popups->getPopup<Popup>();
        ASSERT_TRUE(question);
        question->raise(Popup::YES_BUTTON_TRIGGERED);
    }
};

TEST_F(ProfileTest, AStrangerBecomesAFriendAndIsMetAtHisTable) {
    server::Player& other = stranger();
    const auto user = modelOf(other);
    ASSERT_TRUE(open(user));
    EXPECT_FALSE(button(ProfileView::BUTTON_FRIEND_TO_TABLE));
    trigger(ProfileView::BUTTON_FRIEND_ADD_REMOVE);
    ASSERT_NO_FATAL_FAILURE(answerYes<PopupAddFriendView>());
    ASSERT_TRUE(soon([&] { return friends().isUserFriend(user->globalUserId()); }));
    const auto person = friends().getFriendByGlobalUserId(user->globalUserId());
    EXPECT_FALSE(button(ProfileView::BUTTON_FRIEND_TO_TABLE)->isEnabled());
    ASSERT_TRUE(until([&] { return person->confirmed && person->isSittingOnTable(); }));
    EXPECT_TRUE(button(ProfileView::BUTTON_FRIEND_TO_TABLE)->isEnabled());

    trigger(ProfileView::BUTTON_FRIEND_TO_TABLE);
    ASSERT_TRUE(soon([&] { return game() && !isCovered; }));
    EXPECT_EQ(game()->table().id(), person->table()->tableId);
    EXPECT_FALSE(popups->isPopupShowing<PopupUserProfile>());
    session.bus().raise(foundation::ApplicationEvent::LEAVE_GAME);
    ASSERT_TRUE(soon([&] { return !game() && popups->isPopupShowing<PopupUserProfile>(); }));
    EXPECT_EQ(popups->getPopup<PopupUserProfile>()->data.user, user);
    ASSERT_TRUE(soon([&] { return static_cast<bool>(button(ProfileView::BUTTON_FRIEND_TO_TABLE)); }));

    trigger(ProfileView::BUTTON_FRIEND_ADD_REMOVE);
    ASSERT_NO_FATAL_FAILURE(answerYes<PopupRemoveFriendView>());
    EXPECT_FALSE(button(ProfileView::BUTTON_FRIEND_TO_TABLE));
    EXPECT_TRUE(soon([&] { return !me->friends.contains(user->globalUserId()); }));
}

TEST_F(ProfileTest, WhoAsksIsAcceptedRespectedAndLookedUp) {
    server::Player& other = stranger();
    other.hasPage = true;
    const auto user = modelOf(other);
    session.server->friendships->ask(other, *me);
    ASSERT_TRUE(soon([&] {
        return static_cast<bool>(
            session.get<notifications::NotificationService>()
                ->getNotification<player::NotificationAskOurFriendship>(user->globalUserId()));
    }));
    ASSERT_TRUE(open(user));
    trigger(ProfileView::BUTTON_FRIEND_ADD_REMOVE);
    ASSERT_NO_FATAL_FAILURE(answerYes<PopupAddFriendView>());
    ASSERT_TRUE(friends().isUserFriend(user->globalUserId()));
    EXPECT_TRUE(friends().getFriendByGlobalUserId(user->globalUserId())->confirmed);

    const double respects = user->respects().amount();
    trigger(ProfileView::BUTTON_RESPECT);
    EXPECT_TRUE(soon([&] { return user->respects().amount() == respects + 1; }));

    trigger(ProfileView::BUTTON_SOCIAL);
    const auto unlock = popups->getPopup<PopupUnlockUserSocialView>();
    ASSERT_TRUE(unlock);
    unlock->raise(PopupUnlockUserSocialView::ON_BUTTON_UNLOCK_TRIGGERED);
    EXPECT_TRUE(soon([&] { return session.get<player::UserApplicationModel>()->isOpenedSocial(*user); }));

    // A start after a logout has its catalogues already.
    player::UserCollectionsModel& collections = session.get<player::UserApplicationModel>()->collections();
    session.get<player::CollectionsService>()->getCollectionsConfig().then(
        unowned([&] { collections.getCollections(false); }));
    ASSERT_TRUE(soon([&] { return !collections.collections().empty(); }));
    openOwn("collections.caption");
    using Row = CollectionViewListItemRenderer;
    ASSERT_TRUE(soon([&] { return !all<Row>().empty(); }));
    const double coins = me->balances[3];
    const auto first = all<Row>().front();
    session.server->play({.method = "exchangeCollectionToCurrency", .isLost = true});
    first->raise(Row::EXCHANGE_TRIGGERED);
    EXPECT_TRUE(soon([&] { return me->collectionItems[1][1] == 0; }));
    EXPECT_TRUE(until([&] { return seen<Button>(*first).size() == 1; }))
        << "what is left is to ask for its worth";
    EXPECT_GE(me->balances[3], coins);

    const auto enemy = session.injector().create<chat::UserChatModel>(modelOf(stranger()));
    session.get<chat::ChatBlackListService>()->addUserToBlackList(enemy);
    EXPECT_TRUE(soon([&] { return me->blackList.contains(enemy->globalUserId()); }));
    openOwn("blackList.caption");
    const auto blocked = all<BlackListItemRenderer>();
    ASSERT_EQ(blocked.size(), 1u);
    seen<Button>(*blocked[0]).at(0)->raise(ControlEvent::TRIGGERED);
    EXPECT_TRUE(all<BlackListItemRenderer>().empty());
    EXPECT_TRUE(soon([&] { return me->blackList.empty(); }));

    // The connection is lost under the window.
    ASSERT_TRUE(reconnect());
    EXPECT_EQ(popups->popupsCount(), 0u);
    EXPECT_EQ(session.loop.uncaught, std::vector<std::string>());
}

} // namespace
