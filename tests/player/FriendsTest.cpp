#include <gtest/gtest.h>

#include "connection/providers/AuthProvider.h"
#include "player/friends/FriendNotifications.h"
#include "player/friends/FriendsService.h"
#include "player/friends/ISocialFriends.h"
#include "player/user/OnlineCommands.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserOnlineStatusService.h"
#include "player/user/UserService.h"
#include "support/TestPlayer.h"

using namespace poker;
using namespace poker::player;

namespace {

struct TestNetwork : Object, ISocialFriends {
    std::string socialNetType() const override { return type; }
    Promise<std::vector<Text>> getMyFriends() override {
        const auto friends = make<Deferred<std::vector<Text>>>();
        friends->resolve(std::vector<Text>{"s1", "s2"});
        return friends->promise();
    }
    std::string type = "GUEST";
};

struct Friends : TestPlayer {
    Friends() { injector().map<ISocialFriends>().toValue(network); }
    void load() {
        user->friends().getAllFriends(false).then(unowned([this] { ++loaded; }),
                                                  unowned([this] { ++failed; }));
        loop.settle();
    }
    void answer(PlayedServer<connection::PokerUserProvider>& to, std::string_view body) {
        to.answer(body);
        loop.settle();
    }
    std::string list() const {
        std::string ids;
        for (const auto& one : user->friends().friends())
            ids += one->globalUserId() + (one->isSocial ? "s " : one->confirmed ? " " : "? ");
        return ids;
    }
    Ref<TestNetwork> network = make<TestNetwork>();
    PlayedServer<connection::AuthProvider> auth{*this};
    int loaded = 0, failed = 0;
};

TEST(FriendsLoad, asksTheNetworkFirstAndOnlyAdds) {
    Friends test;
    test.network->type = "VK";
    test.load();
    EXPECT_EQ(test.server.asked, R"(updateSocialFriends {"friendsSocialIds":["s1","s2"]})");
    test.answer(test.server, "{}");
    test.answer(test.server, R"({"friendsGlobalIds":["anna"]})");
    test.answer(test.server,
                R"({"confirmedFriendsGlobalIds":["anna","bob"],"unconfirmedFriendsGlobalIds":["carl"]})");
    EXPECT_EQ(test.list(), "annas bob carl? ");
    EXPECT_EQ(test.auth.asked, R"(getUsersOnlineList {"globalUserIds":"anna,bob,carl"})");
    test.auth.answer(R"({"usersListOnline":"bob"})");
    EXPECT_EQ(test.game.asked, R"(getTablesByListGUID {"globalUserIds":"anna,bob,carl"})");
    test.server.push(17, R"({"globalUserId":"anna","isOnline":true})"); // meanwhile
    test.game.answer(
        R"({"friendsTables":[{"globalUserId":"bob","tableId":7},{"globalUserId":"eve","tableId":7}]})");
    test.loop.settle();
    EXPECT_EQ(test.loaded, 1);
    const auto bob = test.user->friends().getFriendByGlobalUserId("bob");
    EXPECT_TRUE(bob->isOnline());
    EXPECT_TRUE(test.user->friends().getFriendByGlobalUserId("anna")->isOnline());
    EXPECT_TRUE(test.user->friends().isSittingFriendAtTable(7));

    // The pushes count from now on.
    test.server.push(17, R"({"globalUserId":"bob","isOnline":false})");
    test.server.push(20, R"({"globalUserId":"bob","tableId":0})");
    EXPECT_FALSE(bob->isOnline());
    EXPECT_FALSE(bob->isSittingOnTable());
}

TEST(FriendsLoad, afterAReconnectTellsOfWhatIsNew) {
    Friends test;
    for (const char* answer :
         {R"({"confirmedFriendsGlobalIds":["anna"],"unconfirmedFriendsGlobalIds":["bob"]})",
          R"({"confirmedFriendsGlobalIds":["anna","bob"],"unconfirmedFriendsGlobalIds":["carl"]})"}) {
        test.load();
        test.answer(test.server, answer);
        test.auth.answer(R"({"usersListOnline":""})");
        test.game.answer(R"({"friendsTables":[]})");
        test.loop.settle();
    }
    EXPECT_EQ(test.list(), "anna bob carl? ");
    for (const std::string& line : test.log())
        EXPECT_EQ(line.find("already added"), std::string::npos) << line;
}

TEST(FriendsLoad, aFailedStepFailsItAndTheNextCallLoadsAnew) {
    Friends test;
    test.load();
    test.answer(test.server, R"({"confirmedFriendsGlobalIds":["bob"]})");
    test.auth.answer(R"({"usersListOnline":""})");
    const int before = test.game.questions;
    for (int i = 0; i < 3; ++i)
        test.game.answer("{}");
    test.loop.settle();
    EXPECT_EQ(test.game.questions - before, 2);
    EXPECT_EQ(test.failed, 1);
    EXPECT_EQ(test.list(), "bob ");
    test.load();
    EXPECT_EQ(test.server.asked, "getPokerFriendsGlobalIds {}");
}

TEST(Friendship, aRequestShowsOnceItsSenderHasAFaceUnlessItIsWithdrawn) {
    Friends test;
    const auto friends = test.get<FriendsService>();
    friends->subscribeOn();
    const char* anna = R"({"globalUserId":"anna","nickName":"Anna"})";
    test.server.push(7, anna);
    EXPECT_EQ(test.server.asked, R"(getUserAvatar {"strangeUserID":"anna","isSecure":true})");
    test.server.push(9, anna);
    test.answer(test.server, anna);
    EXPECT_EQ(test.notifications(), 0u) << "withdrawn on the way";

    test.server.push(7, anna);
    test.server.push(7, anna);
    test.loop.settle();
    EXPECT_EQ(test.notifications(), 1u);
    test.server.push(7, anna);
    test.loop.settle();
    EXPECT_EQ(test.notifications(), 1u) << "told again after a reconnect";
    test.server.push(9, anna);
    EXPECT_EQ(test.notifications(), 0u);

    // Who asks somebody who has asked him accepts.
    test.server.push(7, anna);
    test.loop.settle();
    friends->askForFriendship("anna");
    EXPECT_EQ(test.server.asked, R"(acceptFriendship {"strangeUserID":"anna"})");
    EXPECT_EQ(test.notifications(), 0u);
    EXPECT_EQ(test.list(), "anna ");
}

TEST(Friendship, aRequestShowsAtOnceUnlessTheServerDoesntTakeIt) {
    Friends test;
    const auto friends = test.get<FriendsService>();
    friends->subscribeOn();
    friends->askForFriendship("bob");
    EXPECT_EQ(test.list(), "bob? ");
    test.advance(60'000);
    EXPECT_EQ(test.server.asked, R"(askForFriendship {"strangeUserID":"bob"})");
    EXPECT_EQ(test.server.questions, 3) << "more and more rarely while no answer comes";
    EXPECT_EQ(test.list(), "bob? ");
    test.server.answer("{}", "error");
    test.server.answer("{}", "error");
    EXPECT_EQ(test.server.asked, "getPokerFriendsGlobalIds {}") << "what the server has counts";
    test.answer(test.server, R"({"confirmedFriendsGlobalIds":[]})");
    EXPECT_EQ(test.list(), "");

    // He answers the request before the server does.
    for (const auto& [push, list] : {std::pair(8, "bob "), std::pair(9, "")}) {
        friends->askForFriendship("bob");
        test.server.push(push, R"({"globalUserId":"bob"})");
        test.advance(20'000);
        EXPECT_EQ(test.list(), list);
        friends->cancelFriendship("bob");
        test.answer(test.server, "{}");
    }
}

TEST(Friendship, ofSeveralDecisionsTheLatestFollowsTheOneOnItsWay) {
    Friends test;
    const auto friends = test.get<FriendsService>();
    friends->subscribeOn();
    friends->askForFriendship("carl");
    friends->cancelFriendship("carl");
    friends->askForFriendship("carl");
    friends->cancelFriendship("carl");
    EXPECT_EQ(test.server.questions, 1);
    test.answer(test.server, "{}");
    EXPECT_EQ(test.server.asked, R"(cancelFriendship {"strangeUserID":"carl"})");
    friends->askForFriendship("carl");
    test.server.push(9, R"({"globalUserId":"carl"})"); // an earlier friendship
    EXPECT_EQ(test.list(), "carl? ");
    test.advance(10'000);
    EXPECT_EQ(test.server.asked, R"(askForFriendship {"strangeUserID":"carl"})") << "also after a silence";
    test.answer(test.server, "{}");
    test.advance(20'000);
    EXPECT_EQ(test.server.questions, 3);
    EXPECT_EQ(test.list(), "carl? ");

    // The refusal of an earlier one doesn't count against it.
    friends->cancelFriendship("carl");
    friends->askForFriendship("carl");
    test.server.answer("{}", "error");
    test.server.answer("{}", "error");
    EXPECT_EQ(test.server.asked, R"(askForFriendship {"strangeUserID":"carl"})") << "refused once";
    EXPECT_EQ(test.list(), "carl? ");
}

TEST(Online, openProfilesAreAskedForEveryFifteenSeconds) {
    Friends test;
    const auto service = test.get<UserOnlineStatusService>();
    const auto anna = test.get<UserService>()->getOrCreateUserBaseModel("anna");
    const auto bob = test.get<UserService>()->getOrCreateUserBaseModel("bob");
    service->addUser(anna);
    service->addUser(bob);
    EXPECT_THROW(service->addUser(anna), Error);
    bob->setOnline(true);
    test.advance(14'000);
    EXPECT_EQ(test.auth.questions, 0);
    test.advance(1000);
    EXPECT_EQ(test.auth.asked, R"(getUsersOnlineList {"globalUserIds":"anna,bob"})");
    test.auth.answer("{}");
    EXPECT_TRUE(bob->isOnline());
    test.advance(15'000);
    test.auth.answer(R"({"usersListOnline":"anna"})");
    EXPECT_TRUE(anna->isOnline());
    EXPECT_FALSE(bob->isOnline());
    service->setDelay(5000);
    test.advance(5000);
    EXPECT_EQ(test.auth.questions, 3);

    // An answer changes neither players who were added after the question nor those who were removed.
    const auto carl = test.get<UserService>()->getOrCreateUserBaseModel("carl");
    carl->setOnline(true);
    service->addUser(carl);
    service->removeUser(anna);
    test.auth.answer(R"({"usersListOnline":"bob"})");
    EXPECT_TRUE(carl->isOnline());
    EXPECT_TRUE(anna->isOnline());
    EXPECT_TRUE(bob->isOnline());
    service->removeUser(carl);
    service->removeUser(bob);
    test.advance(60'000);
    EXPECT_EQ(test.auth.questions, 3);
}

TEST(Online, othersMayAskForMany) {
    Friends test;
    const auto anna = test.get<UserService>()->getOrCreateUserBaseModel("anna");
    int answers = 0;
    test.bus().listen(player::UserEvent::ON_GET_USERS_ONLINE_RESULT,
                      unowned([&](const UserModels& models) { answers += models.users.size() == 1; }));
    test.bus().raise(player::UserEvent::ON_GET_USERS_ONLINE, UserModels{{anna}});
    test.auth.answer(R"({"usersListOnline":"anna"})");
    EXPECT_TRUE(anna->isOnline());
    EXPECT_EQ(answers, 1);
}

TEST(Account, aNicknameIsTriedThreeTimesButNotAfterASilence) {
    Friends test;
    test.user->profile().nickName.set("Me");
    test.user->changeNickName("Me");
    EXPECT_EQ(test.server.questions, 0);
    test.user->changeNickName("Newer");
    test.server.answer("{}", "error");
    test.server.answer("{}", "error");
    test.server.answer("{}");
    EXPECT_EQ(test.user->nickName(), "Newer");
    EXPECT_TRUE(test.prompts->shown.empty());
    test.user->changeNickName("Newest");
    test.advance(5000);
    EXPECT_EQ(test.server.asked, R"(getUserAvatar {"strangeUserID":"me","isSecure":true})");
    test.server.answer("{}", "error"); // this is no refusal of the name
    EXPECT_TRUE(test.prompts->shown.empty());
    test.advance(25'000);
    EXPECT_EQ(test.server.questions, 8) << "its outcome has been asked for four times";
    EXPECT_EQ(test.user->nickName(), "Newer");
    EXPECT_EQ(test.prompts->shown.size(), 1u);
}

TEST(Account, aSocialProfileIsOpenOnlyWhenItCanBeShown) {
    Friends test;
    const auto anna = test.get<UserService>()->getOrCreateUserBaseModel("anna");
    anna->setAvatarModel({{"anna", "Anna"}});
    test.user->vip().availableProfileCount = 1;
    int refused = 0;
    anna->listen(player::UserEvent::ON_UNLOCK_SOCIAL_ERROR, unowned([&] { ++refused; }));
    // A player on a device has no page.
    anna->unlockSocial();
    test.answer(test.server, R"({"social":{"socialId":"1","socialType":"GUEST"}})");
    EXPECT_EQ(test.server.questions, 1) << "the next answer would be the same";
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(test.prompts->shown.size(), 1u);
    EXPECT_FALSE(test.user->isOpenedSocial(*anna));
    EXPECT_EQ(test.user->vip().availableProfileCount, 1u);
    EXPECT_EQ(test.notifications(), 0u);

    anna->unlockSocial();
    test.answer(test.server, "{}");
    test.answer(test.server, R"({"social":{"socialId":"1","socialType":"X","link":"http://x/1"}})");
    EXPECT_EQ(anna->profile().socialLink(), "http://x/1");
    EXPECT_TRUE(test.user->isOpenedSocial(*anna));
    EXPECT_EQ(test.user->vip().availableProfileCount, 0u);
    EXPECT_EQ(test.notifications(), 1u);
}

} // namespace
