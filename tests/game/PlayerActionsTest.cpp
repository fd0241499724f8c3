#include <gtest/gtest.h>

#include <set>

#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "game/PlayerActionService.h"
#include "support/TestPlayer.h"
#include "support/TestStage.h"
#include "support/TestWindow.h"
#include "table/DeactivateGameListener.h"

using namespace poker;
using namespace poker::game;

namespace {

TEST(PlayerActions, ADecisionIsSentOnceWhateverBecomesOfIt) {
    TestPlayer test;
    test.events().map(game::PlayerEvent::PLAYER_DO_ACTION).toCommand<DoPlayerActionCommand>();
    test.bus().raise(game::PlayerEvent::PLAYER_DO_ACTION,
                     PlayerDecision{.amount = PlayerActionService::FOLD, .tableId = 7});
    EXPECT_EQ(test.game.asked, R"(doPlayerAction {"gameTableId":7,"amount":-1})");
    test.advance(60'000);
    EXPECT_EQ(test.game.questions, 1);
}

TEST(PlayerActions, TheDealerHasFiveWishesInTurn) {
    TestPlayer test;
    const TestWindow<popup::MarketOpening> market{test};
    const auto table = make<table::TableModel>();
    table->init({.id = 7, .minBlind = 50, .pokerType = "HOLDEM", .gameType = "REGULAR", .placesCount = 5});
    const auto game = test.injector().create<PokerGameModel>();
    game->initGame(table);
    const auto tip = [&] { test.injector().get<DirectCommandMap>()->run<SendTipsCommand>(game); };
    test.holdBalances(R"({"0":50})");
    std::set<std::string> wishes;
    for (int i = 0; i < 9; ++i) { // another test may have drawn some of the first round
        tip();
        wishes.insert(test.game.asked);
    }
    EXPECT_EQ(wishes.size(), 5u);
    EXPECT_EQ(*wishes.begin(), R"(giveTipCroupier {"gameTableId":7,"tagMessage":"wish1"})");
    test.user->updateCurrency(0, 49);
    tip();
    EXPECT_EQ(test.game.questions, 9);
    EXPECT_EQ(market.openings.at(0).openPage, "chips.caption");
}

TEST(PlayerActions, WhoIsAwayForLongLeavesTheTable) {
    TestPlayer test;
    const auto stage = make<TestStage>();
    foundation::SystemUtil::setStage(stage);
    int left = 0;
    test.bus().listen(foundation::ApplicationEvent::LEAVE_GAME, unowned([&] { ++left; }));
    const auto listener = test.get<table::DeactivateGameListener>();
    EXPECT_THROW(listener->start(0), Error);
    listener->start(300);
    for (const double seconds : {299, 301}) {
        EXPECT_EQ(left, 0);
        stage->raise(StageEvent::DEACTIVATE);
        test.advance(seconds * 1000);
        stage->raise(StageEvent::ACTIVATE);
    }
    EXPECT_EQ(left, 1);
    listener->stop();
    stage->raise(StageEvent::DEACTIVATE);
    test.advance(301'000);
    EXPECT_EQ(left, 1);
    stage->raise(StageEvent::ACTIVATE);
    foundation::SystemUtil::setStage(nullptr);
}

} // namespace
