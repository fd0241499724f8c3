#include "Friendships.h"
#include "game/flow/GoToFriendTableCommand.h"
#include "notifications/NotificationService.h"
#include "operations/Operations.h"
#include "player/friends/FriendNotifications.h"
#include "player/friends/FriendsService.h"
#include "player/friends/FriendshipCommands.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"
#include "support/TestFlows.h"

using namespace poker;
using namespace poker::player;

namespace {

struct FriendsTest : TestFlows {
    UserFriendsModel& friends() { return session.get<UserApplicationModel>()->friends(); }
    FriendsService& service() { return *session.get<FriendsService>(); }
    server::Friendships& people() { return *session.server->friendships; }
    template <class N>
    Ref<N> notice(const server::Player& about) {
        return session.get<notifications::NotificationService>()->getNotification<N>(
            Text(about.globalUserId));
    }
    bool hasAsked(const server::Player& player) {
        return static_cast<bool>(notice<NotificationAskOurFriendship>(player));
    }
};

TEST_F(FriendsTest, AStrangerAcceptsSitsDownAndIsFollowed) {
    server::Player& other = stranger();
    const Text id = other.globalUserId;
    service().askForFriendship(id);
    ASSERT_TRUE(soon([&] { return friends().isUserFriend(id); }));
    const auto person = friends().getFriendByGlobalUserId(id);
    EXPECT_FALSE(person->confirmed);
    ASSERT_TRUE(until([&] { return person->confirmed && notice<NotificationConfirmedFriendship>(other); }));
    EXPECT_EQ(person->nickName(), other.nickName());
    ASSERT_TRUE(until([&] { return person->isSittingOnTable(); }));

    session.commands().run<game::GoToFriendTableCommand>(person);
    ASSERT_TRUE(soon([&] { return game() && !isCovered; }));
    EXPECT_EQ(game()->table().id(), person->table()->tableId);

    service().cancelFriendship(id);
    EXPECT_FALSE(friends().isUserFriend(id));
    EXPECT_TRUE(soon([&] { return !me->friends.contains(id) && !other.friends.contains(id); }));
}

TEST_F(FriendsTest, ARequestIsAcceptedOrWithdrawn) {
    server::Player& anna = stranger();
    people().ask(anna, *me);
    ASSERT_TRUE(soon([&] { return hasAsked(anna); }));
    session.commands().run<AcceptFriendshipCommand>(notice<NotificationAskOurFriendship>(anna)->userFriend);
    EXPECT_TRUE(friends().getFriendByGlobalUserId(anna.globalUserId)->confirmed);
    EXPECT_TRUE(soon([&] { return me->friends.contains(anna.globalUserId); }));

    // Gone before his face is there.
    server::Player& bob = stranger();
    session.server->play({.method = "getUserAvatar", .isHeld = true});
    int& avatars = session.server->requests["getUserAvatar"];
    const int before = avatars;
    people().ask(bob, *me);
    ASSERT_TRUE(soon([&] { return avatars > before; }));
    people().end(bob, *me);
    session.server->release();
    const auto model = session.get<UserService>()->getOrCreateUserBaseModel(bob.globalUserId);
    ASSERT_TRUE(soon([&] { return model->profile().isAvatarModelReady(); }));
    session.loop.settle();
    EXPECT_FALSE(hasAsked(bob));
    EXPECT_FALSE(friends().isUserFriend(bob.globalUserId));

    // Who was asked while he was away hears of it, and each push acts once after a reconnect.
    server::Player& carl = stranger();
    carl.asked.insert(me->globalUserId);
    ASSERT_TRUE(reconnect());
    ASSERT_TRUE(soon([&] { return hasAsked(carl); }));
    EXPECT_EQ(friends().friends().size(), 31u);
    int changes = 0;
    friends().onDeleteFriendSignal.add(unowned([&](const Ref<UserFriendModel>&) { ++changes; }));
    people().end(anna, *me);
    ASSERT_TRUE(soon([&] { return !friends().isUserFriend(anna.globalUserId); }));
    EXPECT_EQ(changes, 1);
}

TEST_F(FriendsTest, TheServerRemembersWhatAnAccountHasBought) {
    const auto user = session.get<UserApplicationModel>();
    server::Player& anna = stranger();
    anna.hasPage = true;
    const auto model = session.get<UserService>()->getOrCreateUserBaseModel(anna.globalUserId);
    bool isLoaded = false;
    model->getFullUserProfile().then(unowned([&] { isLoaded = true; }));
    ASSERT_TRUE(soon([&] { return isLoaded; }));
    EXPECT_EQ(model->profile().gamesPlayed, anna.statistics.handsPlayed);

    const double coins = me->balances[3];
    for (int i = 0; i < 2; ++i) {
        model->unlockSocial();
        ASSERT_TRUE(soon([&] { return session.server->requests["openUserProfile"] > i; }));
    }
    ASSERT_TRUE(soon([&] { return !model->profile().socialLink().isNone(); }));
    EXPECT_EQ(me->balances[3], coins - 4) << "paid once";
    EXPECT_TRUE(user->isOpenedSocial(*model));

    server::extendVIP(*session.server, *me, 1);
    me->freeProfiles = 1;
    for (const double price : {0, 4}) {
        server::Player& other = stranger();
        other.hasPage = true;
        const double before = me->balances[3];
        session.get<UserService>()->getOrCreateUserBaseModel(other.globalUserId)->unlockSocial();
        ASSERT_TRUE(soon([&] { return me->openedUsers.contains(other.globalUserId); }));
        EXPECT_EQ(me->balances[3], before - price);
    }

    user->changeNickName("Annabel");
    ASSERT_TRUE(soon([&] { return user->nickName() == "Annabel"; }));
    session.bus().raise(social::SocialEvent::ON_USER_LOGOUT);
    ASSERT_TRUE(waitFor(panels, 2));
    EXPECT_TRUE(friends().friends().empty());
    session.get<social::SocialService>()->auth("LOCAL");
    ASSERT_TRUE(waitFor(lobbies, 2));
    EXPECT_EQ(user->nickName(), "Annabel");
    EXPECT_FALSE(user->freeNickChange);
    EXPECT_TRUE(user->isOpenedSocial(*model));
}

} // namespace
