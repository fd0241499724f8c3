#include <gtest/gtest.h>

#include "ads/RewardedVideoAdsService.h"
#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "foundation/time/TimeUtil.h"
#include "support/Flavour.h"
#include "support/TestPlayer.h"

using namespace poker;
using bonus::BonusEvent;

namespace {

struct BonusTest : testing::Test {
    BonusTest() { test.commands().run<bonus::InitBonusesCommand>(); }
    void visit(double days) {
        player::UserProfileContract record;
        record.globalUserId = "me";
        record.reputation = 0;
        record.visitsInARowCounter = days;
        test.user->setProfileModel(record);
    }
    void configure(const Ref<bonus::BonusModel>& bonus, const std::string& lastTime) {
        bonus->getConfig(false);
        test.server.answer(R"({"bonusConfig":{"timePeriod":60,"bonusList":[{"type":"VIP","days":1}]},
            "lastTimeCollected":")" +
                           lastTime + "\"}");
        test.loop.settle();
    }
    std::string minutesAgo(double minutes) {
        return foundation::TimeUtil::formatBasicDateTimeIntoISO8601(
            foundation::CurrentDateTimeUtil::getServerDateTime() - minutes * 60'000);
    }
    TestPlayer test;
};

TEST_F(BonusTest, comesAgainWhenItsTimeHasPassed) {
    const auto bonuses = test.get<bonus::BonusService>();
    const auto hourly = bonuses->getBonusByType("HOUR");
    EXPECT_FALSE(hourly->isBonusAvailable()) << "nobody knows its period yet";
    configure(hourly, minutesAgo(30));
    EXPECT_EQ(hourly->millisecondsBeforeNextCollect(), 1'800'000);
    EXPECT_FALSE(hourly->isBonusAvailable());
    configure(hourly, minutesAgo(61));
    EXPECT_TRUE(hourly->isBonusAvailable());
    configure(hourly, "");
    EXPECT_TRUE(hourly->isBonusAvailable()) << "a new player needn't wait";
    hourly->collectBonus();
    test.server.answer(R"({"lastTimeCollected":")" + minutesAgo(0) + "\"}");
    EXPECT_FALSE(hourly->isBonusAvailable());

    const auto loyalty = bonuses->getBonusByType("LOYALTY");
    configure(loyalty, "");
    for (const auto& [days, day, isLoyal] :
         {std::tuple{0, 7, false}, {1, 1, false}, {3, 3, true}, {7, 7, false}, {8, 1, false}, {9, 2, true}}) {
        visit(days);
        EXPECT_EQ(bonuses->daily()->currentDay(), day);
        EXPECT_EQ(loyalty->isBonusAvailable(), isLoyal) << days;
    }
    EXPECT_FALSE(bonuses->getBonusByType("PAUPER"));
    configure(hourly, "");
    bonuses->init();
    EXPECT_FALSE(hourly->isBonusAvailable()) << "it belongs to the last session";
    EXPECT_THROW(bonuses->getBonusByType("WEEKLY"), Error);
}

TEST_F(BonusTest, aPaidSpinIsNotPaidTwiceAndAFreeOneIsTheDaysBonus) {
    int failures = 0, results = 0;
    test.bus().listen(BonusEvent::ON_WHEEL_SPIN_ERROR, unowned([&] { ++failures; }));
    test.bus().listen(BonusEvent::ON_WHEEL_SPIN_RESULT, unowned([&] { ++results; }));
    const auto daily = test.get<bonus::BonusService>()->daily();
    configure(daily, "");
    const int before = test.server.questions;
    test.bus().raise(BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"PAY"});
    test.advance(20'000);
    EXPECT_EQ(test.server.questions - before, 1);
    EXPECT_EQ(failures, 1);
    const auto brokenView =
        test.bus().listen(BonusEvent::ON_WHEEL_SPIN_RESULT, [] { throw Error("no such sector"); });
    test.bus().raise(BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"PAY"});
    EXPECT_THROW(test.server.answer(R"({"sectorId":3})"), Error);
    EXPECT_EQ(test.server.questions - before, 2) << "nor for a fault of a view";
    EXPECT_EQ(failures, 1);
    brokenView->remove();
    results = 0;
    test.bus().raise(BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"FREE"});
    test.advance(5'000);
    EXPECT_EQ(test.server.questions - before, 4);
    EXPECT_TRUE(daily->isBonusAvailable());
    test.server.answer(R"({"sectorId":3,"bonus":{"type":"VIP"}})");
    EXPECT_EQ(results, 1);
    EXPECT_FALSE(daily->isBonusAvailable());

    const bonus::AutomateLaunch launch{1000, 0, false};
    const int spins = test.game.questions;
    test.bus().raise(BonusEvent::LAUNCH_AUTOMATE, launch);
    test.bus().raise(BonusEvent::LAUNCH_AUTOMATE, launch);
    EXPECT_EQ(test.game.questions - spins, 1);
    test.game.answer("{}");
    test.bus().raise(BonusEvent::LAUNCH_AUTOMATE, launch);
    EXPECT_EQ(test.game.questions - spins, 2);
}

TEST(RewardedVideo, pausesAfterEachView) {
    TestPlayer test;
    const auto properties = test.get<foundation::ApplicationProperties>();
    properties->setConfigs(Json::object({{"pauseRewardedVideoEveryTime", 3},
                                         {"everyTimeRewardedVideoPauseSeconds", 600},
                                         {"defaultRewardedVideoPauseSeconds", 60}}));
    EXPECT_EQ(ads::pauseAfterView(*properties, 6), 600);
    EXPECT_EQ(ads::pauseAfterView(*properties, 7), 60);
    properties->setProperty("pauseRewardedVideoEveryTime", 0);
    EXPECT_EQ(ads::pauseAfterView(*properties, 0), 60);

    const auto video = test.get<ads::RewardedVideoAdsService>();
    const auto product = make<market::AdsMarketProduct>();
    product->currency = make<player::Currency>(0, 10'000);
    video->sdkFactory = [] { return make<ads::MockRewardedVideoAdsSdk>(); };
    video->loadVideoAfterAdsView = false;
    video->init(product);
    int gained = 0;
    video->showVideo().then(unowned([&](const ads::RewardItem& reward) { gained = reward.rewardAmount; }));
    test.advance(2'000);
    EXPECT_EQ(gained, 1500);
    EXPECT_EQ(product->currency->amount, 1500);
    video->showAdDelaySeconds = 60;
    video->startTimer();
    test.advance(10'000);
    EXPECT_FALSE(product->isEnabled);
    EXPECT_EQ(product->timeLeftMilliseconds, 50'000);
    test.advance(50'000);
    EXPECT_TRUE(product->isEnabled);
    const Flavour forPlayers(2, "production");
    EXPECT_FALSE(video->isSupported()) << "nobody would pay the chips";
}

} // namespace
