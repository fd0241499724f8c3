#include <gmock/gmock.h>

#include "foundation/properties/Config.h"
#include "foundation/time/TimeUtil.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/UserInfoService.h"
#include "player/user/UserService.h"
#include "player/user/VIPService.h"
#include "session/sequences/PlayerEnd.h"
#include "support/TestPlayer.h"

using namespace poker;
using namespace poker::player;
using namespace poker::session;

namespace {

TEST(UserModel, standsForOnePlayerForEver) {
    TestPlayer test;
    const auto users = test.get<UserService>();
    const auto anna = users->getOrCreateUserBaseModel("anna");
    EXPECT_EQ(users->getOrCreateUserBaseModel("anna"), anna);
    EXPECT_EQ(users->getOrCreateUserBaseModel("me"), test.user);
    EXPECT_FALSE(users->getOrCreateUserBaseModel("  "));

    anna->setBasicModel({"anna", "Anna"});
    EXPECT_THROW(anna->setBasicModel({"bob", "Bob"}), Error);
    EXPECT_EQ(anna->nickName(), "Anna");
    test.user->profile().nickName.set("Me");
    test.user->setBasicModel({"me", "what a chat says"});
    EXPECT_EQ(test.user->nickName(), "Me");
}

TEST(UserModel, staysAsLongAsSomebodyKeepsIt) {
    TestPlayer test;
    const auto users = test.get<UserService>();
    Ref<UserBaseModel> anna = users->getOrCreateUserBaseModel("anna");
    Ref<UserFriendModel> row = users->getOrCreateUserFriendModel("anna");
    anna->getFullUserProfile();
    anna->getAchievements();
    anna = nullptr;
    test.advance(60'000); // nobody answers
    users->removeUnretainedUsers();
    EXPECT_EQ(users->retainUser("anna"), row->userModel());
    row = nullptr;
    users->removeUnretainedUsers();
    EXPECT_FALSE(users->hasUser("anna"));
    EXPECT_THROW(users->retainUser("anna"), Error);
}

TEST(UserModel, hasAPageInEachNetwork) {
    TestPlayer test;
    const auto anna = test.get<UserService>()->getOrCreateUserBaseModel("anna");
    const auto properties = test.get<foundation::ApplicationProperties>();
    properties->setConfigs(foundation::Config::properties("production", 2));
    for (const char* network : {"FB", "VK", "OK", "MIR", "FS", "GOOGLE_PLAY"}) {
        anna->setSocialAttributes({.socialId = "7", .socialType = network});
        EXPECT_THAT(std::string(anna->profile().socialLink()), testing::MatchesRegex("https?://.+/(id)?7"));
    }
}

TEST(UserModel, aRecordWithoutReputationIsAppliedUpToThere) {
    TestPlayer test;
    UserProfileContract record;
    record.globalUserId = "me";
    record.experience = 70;
    record.groupMember = true;
    EXPECT_THROW(test.user->setProfileModel(record), Error);
    EXPECT_EQ(test.user->profile().experience, 70);
    EXPECT_FALSE(test.user->profile().groupMember());
    record.reputation = 5;
    test.user->setProfileModel(record);
    EXPECT_EQ(test.user->profile().visitsInARowCounter(), 1);
}

TEST(UserModel, aLoadIsSharedTriedAgainAndForgottenWhenItFails) {
    TestPlayer test;
    const auto anna = test.get<UserService>()->getOrCreateUserBaseModel("anna");
    int loaded = 0, failed = 0;
    const auto load = [&](bool fromCache) {
        anna->getProfileModel(fromCache).then(unowned([&] { ++loaded; }), unowned([&] { ++failed; }));
    };
    load(true);
    load(false);
    EXPECT_EQ(test.server.questions, 1);
    test.server.answer("{}");
    test.server.answer("{}", "error");
    test.advance(10'000);
    EXPECT_EQ(test.server.questions, 3);
    EXPECT_EQ(failed, 2);
    load(true);
    test.server.answer(R"({"profile":{"globalUserId":"anna","nickName":"Anna","reputation":1,"vip":true}})");
    test.loop.settle();
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(anna->nickName(), "Anna");
    load(true);
    EXPECT_EQ(test.server.questions, 4);
}

TEST(UserModel, manyAreBroughtUpToDateByOneQuestion) {
    TestPlayer test;
    test.user->profile().nickName.set("Me");
    int loaded = 0;
    test.get<UserInfoService>()->loadAvatars({"anna", "me", "bob"}).then(unowned([&] { ++loaded; }));
    EXPECT_EQ(test.server.asked, R"(getUsersAvatarList {"globalUserIds":"anna,me,bob"})");
    test.server.answer("{}");
    test.server.answer(R"({"users":[{"globalUserId":"anna","nickName":"Anna"},null,
        {"globalUserId":"me","nickName":"Old","pokerLevel":1},{"globalUserId":"bob","nickName":"Bob"}]})");
    test.loop.settle();
    EXPECT_EQ(test.server.questions, 2);
    EXPECT_EQ(loaded, 1);
    const auto users = test.get<UserService>();
    EXPECT_EQ(users->getOrCreateUserBaseModel("anna")->nickName(), "Anna");
    EXPECT_EQ(users->getOrCreateUserBaseModel("bob")->nickName(), "Bob");
    EXPECT_EQ(test.user->nickName(), "Me");
}

TEST(UserModel, theNewestAnswerTellsWhoIsVIP) {
    TestPlayer test;
    const auto anna = test.get<UserService>()->getOrCreateUserBaseModel("anna");
    anna->getAvatarModel();
    test.server.answer(R"({"globalUserId":"anna"})");
    test.loop.settle();
    EXPECT_FALSE(anna->isVIP());
    anna->getProfileModel(false);
    test.server.answer(R"({"profile":{"globalUserId":"anna","reputation":1,"vip":true}})");
    test.loop.settle();
    EXPECT_TRUE(anna->isVIP());
    anna->getAvatarModel();
    test.loop.settle();
    EXPECT_TRUE(anna->isVIP()) << "what is remembered is older";
}

TEST(UserModel, whatComesAfterALogoutIsNotTheNextPlayers) {
    TestPlayer test;
    test.user->getCurrencies();
    test.user->profile().nickName.set("Old");
    test.commands().run<DisposeUserApplicationCommand>();
    test.server.answer(R"({"userCurrency":{"0":1000000}})");
    test.loop.settle();
    EXPECT_TRUE(test.user->currencies().currencies().empty());
    EXPECT_TRUE(test.user->globalUserId().isNone());
    EXPECT_TRUE(test.user->nickName().isNone());
}

TEST(Levels, followExperienceUpwards) {
    TestPlayer test;
    const auto levels = test.get<LevelAndStatusService>();
    levels->loadConfig();
    test.server.answer(R"({"levels":[{"level":1,"requiredExperience":0},
        {"level":2,"requiredExperience":100,"chipsAward":500,"coinsAward":0},
        {"level":3,"requiredExperience":300}],"statuses":[{"requiredRating":10,"caption":"amateur"}]})");
    test.loop.settle();
    EXPECT_FALSE(levels->getStatusByReputation(9));
    EXPECT_EQ(levels->getStatusByReputation(10)->caption, "amateur");
    for (const auto& [experience, progress, required] :
         {std::tuple{99.0, 99.0, 100.0}, {100, 0, 200}, {3e9, 2'999'999'700, 0}}) {
        EXPECT_EQ(levels->getUserLevelProgress(experience).progress, progress);
        EXPECT_EQ(levels->getUserLevelProgress(experience).required, required);
    }
    test.user->profile().pokerLevel.set(1);
    levels->subscribeOnLevelProgress();
    test.server.push(15, R"({"experience":150})");
    EXPECT_EQ(test.user->profile().pokerLevel, 2);
    EXPECT_EQ(test.notifications(), 1u);
    test.server.push(15, R"({"experience":50})");
    EXPECT_EQ(test.user->profile().pokerLevel, 2) << "a level is never lost";
    EXPECT_EQ(test.notifications(), 1u);
}

TEST(VIP, isSoldAndEndsByTheServersClock) {
    TestPlayer test;
    const auto vip = test.get<VIPService>();
    vip->loadVIPConfig();
    test.server.answer(R"({"offers":[{"offerId":1,"currencyId":3,"price":5,"anotherCurrencyId":7}]})");
    test.loop.settle();
    EXPECT_EQ(vip->vipOffers()[0]->getPriceByCurrencyId(3)->amount, 5);
    EXPECT_FALSE(vip->vipOffers()[0]->getPriceByCurrencyId(0)) << "not for chips";

    test.user->vip().isVIP.set(true); // by the console
    vip->subscribeOnUpdate();
    const auto inHours = [](double hours) {
        return foundation::TimeUtil::formatBasicDateTimeIntoISO8601(
            foundation::CurrentDateTimeUtil::getServerDateTime() + hours * 3'600'000);
    };
    const auto push = [&](const std::string& date) {
        test.server.push(18, R"({"vipModel":{"rotateCount":2,"endDate":")" + date + "\"}}");
    };
    push(inHours(24));
    EXPECT_TRUE(test.user->isVIP());
    EXPECT_EQ(test.prompts->shown.size(), 1u);
    push("");
    EXPECT_TRUE(test.user->isVIP()) << "without a date it says nothing";
    push(inHours(30)); // less than half a day more
    EXPECT_EQ(test.prompts->shown.size(), 1u);
    test.advance(29.5 * 3'600'000);
    EXPECT_TRUE(test.user->isVIP());
    test.advance(3'600'000);
    EXPECT_FALSE(test.user->isVIP());
}

} // namespace
