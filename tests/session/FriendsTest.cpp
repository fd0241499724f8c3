/*
 * Plays the friend, black-list and profile-purchase features of the client against a simulated
 * server and compares both sides. A test changes something through a service, a command or the
 * server's own player records, waits for the effect, and then checks the client's models and
 * notifications as well as the server's sets and balances. Scripts played into the server hold,
 * drop, lose or fail calls by method name, which is how broken connections and refusals are
 * staged. Where a test expects nothing to happen, it settles the session or loop first, so that a
 * late message would already have shown.
 */
#include "Friendships.h"
#include "chat/ChatBlackListService.h"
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

// The accessors look everything up in the session on each call and keep nothing, so tests can go
// on using them after a reconnect or a new login.
struct FriendsTest : TestFlows {
    UserFriendsModel& friends() { return session.get<UserApplicationModel>()->friends(); }
    FriendsService& service() { return *session.get<FriendsService>(); }
    server::Friendships& people() { return *session.server->friendships; }
    template <class N>
    Ref<N> notice(const server::Player& about) {
        // A notification is found by its type together with the other player's global id, so a
        // request and a confirmation from one person are looked up separately.
        return session.get<notifications::NotificationService>()->getNotification<N>(
            Text(about.globalUserId));
    }
    // This reads the client's notification, not the server's set of requests. It turns false once
    // the notification is removed, even if the request itself is still open.
    bool hasAsked(const server::Player& player) {
        return static_cast<bool>(notice<NotificationAskOurFriendship>(player));
    }
};

TEST_F(FriendsTest, AStrangerAcceptsSitsDownAndIsFollowed) {
    server::Player& other = stranger();
    const Text id = other.globalUserId;
    service().askForFriendship(id);
    ASSERT_TRUE(soon([&] { return friends().isUserFriend(id); }));
    // The entry is fetched once and kept: the confirmation and the table must later show up on
    // this same object, not on a replacement.
    const auto person = friends().getFriendByGlobalUserId(id);
    EXPECT_FALSE(person->confirmed);
    ASSERT_TRUE(until([&] { return person->confirmed && notice<NotificationConfirmedFriendship>(other); }));
    EXPECT_EQ(person->nickName(), other.nickName());
    // The command below needs a friend who is at a table, and the check after it reads the
    // friend's table id.
    ASSERT_TRUE(until([&] { return person->isSittingOnTable(); }));

    session.commands().run<game::GoToFriendTableCommand>(person);
    ASSERT_TRUE(soon([&] { return game() && !isCovered; }));
    EXPECT_EQ(game()->table().id(), person->table()->tableId);

    service().cancelFriendship(id);
    // Cancelling takes effect on the client at once, so there is no wait here. The two server
    // records follow later and must both lose the entry.
    EXPECT_FALSE(friends().isUserFriend(id));
    EXPECT_TRUE(soon([&] { return !me->friends.contains(id) && !other.friends.contains(id); }));
}

TEST_F(FriendsTest, ARequestIsAcceptedOrWithdrawn) {
    server::Player& anna = stranger();
    people().ask(anna, *me);
    ASSERT_TRUE(soon([&] { return hasAsked(anna); }));
    // Keep the notification before removing it, because its userFriend is what the accept command
    // needs further down.
    const auto request = notice<NotificationAskOurFriendship>(anna);
    session.get<notifications::NotificationService>()->removeNotification(request);
    people().ask(anna, *me);
    session.settle();
    EXPECT_FALSE(hasAsked(anna)) << "her client only asks again after a lost answer";
    session.commands().run<AcceptFriendshipCommand>(request->userFriend);
    EXPECT_TRUE(friends().getFriendByGlobalUserId(anna.globalUserId)->confirmed);
    EXPECT_TRUE(soon([&] { return me->friends.contains(anna.globalUserId); }));

    // Gone before his face is there.
    server::Player& bob = stranger();
    // Holding the avatar answer keeps Bob's request unfinished on the client, which leaves time to
    // withdraw it before anything is shown.
    session.server->play({.method = "getUserAvatar", .isHeld = true});
    // This is a reference to the live counter, while the next line copies its value. Avatars
    // fetched earlier therefore don't satisfy the wait.
    int& avatars = session.server->requests["getUserAvatar"];
    const int before = avatars;
    people().ask(bob, *me);
    ASSERT_TRUE(soon([&] { return avatars > before; }));
    people().end(bob, *me);
    session.server->release();
    const auto model = session.get<UserService>()->getOrCreateUserBaseModel(bob.globalUserId);
    ASSERT_TRUE(soon([&] { return model->profile().isAvatarModelReady(); }));
    // With the avatar ready nothing holds the notification back any more, so the loop gets a
    // chance to show it before its absence is checked.
    session.loop.settle();
    EXPECT_FALSE(hasAsked(bob));
    EXPECT_FALSE(friends().isUserFriend(bob.globalUserId));

    // Who was asked while he was away hears of it, and each push acts once after a reconnect.
    server::Player& carl = stranger();
    // Writing into the server's record directly, rather than through ask, leaves the client to
    // learn of the request when it reconnects.
    carl.asked.insert(me->globalUserId);
    ASSERT_TRUE(reconnect());
    ASSERT_TRUE(soon([&] { return hasAsked(carl); }));
    EXPECT_EQ(friends().friends().size(), 31u);
    // If the reconnect had left a second handler in place, one removal could be signalled twice,
    // so signals are counted as well as the result.
    int changes = 0;
    friends().onDeleteFriendSignal.add(unowned([&](const Ref<UserFriendModel>&) { ++changes; }));
    people().end(anna, *me);
    ASSERT_TRUE(soon([&] { return !friends().isUserFriend(anna.globalUserId); }));
    EXPECT_EQ(changes, 1);
}

enum Decision { ASK, ACCEPT, DECLINE, REMOVE, LIST, UNLIST };
enum Relation { STRANGER, FRIEND, ASKING };
// Decisions are taken in order and the last one must win: ASK, REMOVE, ASK ends as wanted. The
// first decision also picks which check is used, so a row must not mix black-list and friendship
// decisions.
struct Case {
    Relation before;
    std::vector<Decision> decisions;
    bool isWanted; // as a friend, or on the black list
};
const Case CASES[] = {
    {STRANGER, {ASK}, true},
    {STRANGER, {ASK, REMOVE}, false},
    {STRANGER, {ASK, REMOVE, ASK}, true},
    {FRIEND, {REMOVE}, false},
    {FRIEND, {REMOVE, ASK}, true},
    {ASKING, {ACCEPT}, true},
    {ASKING, {ACCEPT, REMOVE}, false},
    {ASKING, {DECLINE}, false},
    {ASKING, {DECLINE, ASK}, true},
    {STRANGER, {LIST}, true},
    {STRANGER, {LIST, UNLIST}, false},
    {STRANGER, {LIST, UNLIST, LIST}, true},
};

// First no decision reaches the server, then each is carried out but its answer is lost: both twice in a row.
TEST_F(FriendsTest, TheLatestDecisionAboutEachPersonOutlivesALostConnection) {
    const auto blackList = session.get<chat::ChatBlackListService>();
    const auto chatUser = [&](const server::Player& player) {
        return session.injector().create<chat::UserChatModel>(
            session.get<UserService>()->getOrCreateUserBaseModel(player.globalUserId));
    };
    // Any open request is taken off the screen before the decision is made. ACCEPT reads
    // userFriend from it and so may only be used once hasAsked is true.
    const auto decide = [&](server::Player& about, Decision decision) {
        const Text id = about.globalUserId;
        const auto notice = this->notice<NotificationAskOurFriendship>(about);
        if (notice) session.get<notifications::NotificationService>()->removeNotification(notice);
        switch (decision) {
            case ASK: return service().askForFriendship(id);
            case ACCEPT: return (void)session.commands().run<AcceptFriendshipCommand>(notice->userFriend);
            case DECLINE: return service().declineFriendship(id);
            case REMOVE: return service().cancelFriendship(id);
            case LIST: return blackList->addUserToBlackList(chatUser(about));
            case UNLIST: return blackList->removeUserFromBlackList(chatUser(about));
        }
    };
    for (const bool isDone : {false, true}) {
        std::vector<server::Player*> others;
        for (const Case& one : CASES) {
            // Every row adds its player before any continue, so others[i] belongs to CASES[i].
            // Each pass uses new strangers, and nothing carries over from the pass before.
            server::Player& other = *others.emplace_back(&stranger());
            if (one.before == STRANGER) continue;
            people().ask(other, *me);
            ASSERT_TRUE(soon([&] { return hasAsked(other); }));
            if (one.before == ASKING) continue;
            decide(other, ACCEPT);
            ASSERT_TRUE(soon([&] { return me->friends.contains(other.globalUserId); }));
        }
        // The set-up accepts friendships for real, so it has to be finished before the scripts
        // below start swallowing the same calls.
        session.settle();
        for (const char* method : {"askForFriendship", "acceptFriendship", "declineFriendship",
                                   "cancelFriendship", "addUserToBlackList", "removeUserFromBlackList"})
            session.server->play({.method = method, .times = -1, .isDropped = !isDone, .isLost = isDone});
        for (std::size_t i = 0; i < others.size(); ++i) {
            for (const Decision decision : CASES[i].decisions)
                decide(*others[i], decision);
        }
        // The first reconnect happens with the scripts still active, and the client must hold on
        // to its own decision. The second comes after they are cleared, and by then the server
        // must agree.
        for (const bool isHeard : {false, true}) {
            if (isHeard) session.server->clearScripts();
            ASSERT_TRUE(reconnect());
            session.settle();
            for (std::size_t i = 0; i < others.size(); ++i) {
                SCOPED_TRACE(testing::Message()
                             << "case " << i << ", done: " << isDone << ", heard: " << isHeard);
                const Text id = others[i]->globalUserId;
                const bool isWanted = CASES[i].isWanted;
                if (CASES[i].decisions[0] == LIST) {
                    EXPECT_EQ(static_cast<bool>(blackList->getUserById(id)), isWanted);
                    // For a lone LIST whose call was dropped, the server has no entry after the
                    // first reconnect (true && (false || false)) but has one after the second. If
                    // only the answer was lost, the entry is there both times.
                    EXPECT_EQ(me->blackList.contains(id), isWanted && (isHeard || isDone));
                    continue;
                }
                EXPECT_EQ(friends().isUserFriend(id), isWanted);
                EXPECT_FALSE(hasAsked(*others[i]));
                // Before the calls get through, the server may rightly differ: a removed friend
                // whose cancel was dropped is still a friend there.
                if (!isHeard) continue;
                // A wanted person may have accepted by now or may still be deciding, so either a
                // friendship or an open request counts.
                EXPECT_EQ(me->friends.contains(id) || me->asked.contains(id), isWanted);
                EXPECT_FALSE(others[i]->asked.contains(me->globalUserId));
                const auto listed = friends().getFriendByGlobalUserId(id);
                // Someone unwanted has no entry, and the null check then gives false, matching the
                // server. Someone still deciding is listed but unconfirmed.
                EXPECT_EQ(listed && listed->confirmed, me->friends.contains(id));
            }
        }
    }
}

TEST_F(FriendsTest, WhatTheServerRefusesIsUndoneAndWhoComesNextDecidesAnew) {
    // Anna has withdrawn her request, and nobody has heard of it.
    server::Player& anna = stranger();
    people().ask(anna, *me);
    ASSERT_TRUE(soon([&] { return hasAsked(anna); }));
    // Erasing the request directly leaves the client's notification standing, so the client acts
    // on something the server no longer has.
    anna.asked.erase(me->globalUserId);
    service().askForFriendship(anna.globalUserId);
    EXPECT_TRUE(friends().isUserFriend(anna.globalUserId));
    EXPECT_TRUE(soon([&] { return !friends().isUserFriend(anna.globalUserId); }));

    // Copied by value, since cancelling may change the list it comes from. The account must start
    // with at least one friend.
    const Text bob = me->friends.names.front();
    session.server->play({.method = "cancelFriendship", .times = 2, .isFailed = true});
    service().cancelFriendship(bob);
    EXPECT_FALSE(friends().isUserFriend(bob));
    // Unlike a dropped call, a failed one is an answer: the client gives up the decision and puts
    // the friend back.
    EXPECT_TRUE(soon([&] { return friends().isUserFriend(bob); }));

    server::Player& carl = stranger();
    // The dropped request is still outstanding at logout. It must not be sent after the next
    // login, not even by the reconnect, which in the test above does resend decisions.
    session.server->play({.method = "askForFriendship", .isDropped = true});
    service().askForFriendship(carl.globalUserId);
    session.bus().raise(social::SocialEvent::ON_USER_LOGOUT);
    ASSERT_TRUE(waitFor(panels, 2));
    session.get<social::SocialService>()->auth("LOCAL");
    ASSERT_TRUE(waitFor(lobbies, 2));
    ASSERT_TRUE(reconnect());
    session.settle();
    EXPECT_FALSE(me->asked.contains(carl.globalUserId));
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
    // Unlocks the same profile twice and waits until each request has reached the server: a count
    // of 1 in the first round, 2 in the second. The balance must fall by 4, not by 8.
    for (int i = 0; i < 2; ++i) {
        model->unlockSocial();
        ASSERT_TRUE(soon([&] { return session.server->requests["openUserProfile"] > i; }));
    }
    ASSERT_TRUE(soon([&] { return !model->profile().socialLink().isNone(); }));
    EXPECT_EQ(me->balances[3], coins - 4) << "paid once";
    EXPECT_TRUE(user->isOpenedSocial(*model));

    server::extendVIP(*session.server, *me, 1);
    me->freeProfiles = 1;
    // The order matters: the single free profile covers the first stranger, and the second costs
    // 4. The balance is read anew in each round, so each price is checked alone.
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
    // Logging out empties the friend list, so what is checked after the login has to survive a
    // change of session.
    EXPECT_TRUE(friends().friends().empty());
    session.get<social::SocialService>()->auth("LOCAL");
    ASSERT_TRUE(waitFor(lobbies, 2));
    EXPECT_EQ(user->nickName(), "Annabel");
    // The free name change stays used up after logging in again.
    EXPECT_FALSE(user->freeNickChange);
    EXPECT_TRUE(user->isOpenedSocial(*model));
}

} // namespace
