#include <algorithm>

#include <gtest/gtest.h>

#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/popups/PopupRebuyView.h"
#include "game/screen/GameSidePanelView.h"
#include "game/screen/Screenshot.h"
#include "kit/Drawers.h"
#include "support/FiveSeats.h"
#include "support/TestWindows.h"
#include "table/GameEvent.h"
#include "table/TableFactory.h"
#include "tourney/popups/PopupExitTourneyView.h"

namespace poker::game {
namespace {

const std::vector<std::string> NAMES{"exit", "leave", "away", "rebuy", "settings"};

// The panel in an open drawer, at a table where I may sit on seat 1.
struct SidePanel : testing::Test {
    SidePanel() {
        test.bus().listen(foundation::ApplicationEvent::LEAVE_GAME, unowned([this] { ++exits; }));
        test.bus().listen(table::GameEvent::ON_LEAVE_PLACE, unowned([this] { ++departures; }));
        panel = make<GameSidePanelView>();
        drawers->setLeftDrawer(panel);
        test.stage->addChildAt(drawers, 0);
        test.frame();
        drawers->setLeftDrawerOpen(true, 0);
        panel->onOpenDrawer();
    }
    Ref<PokerGameModel> open(const char* gameType = "REGULAR") {
        const auto table =
            test.get<table::TableFactory>()->getTableByContract({.id = 5,
                                                                 .minBlind = 50,
                                                                 .minDeposit = 500,
                                                                 .pokerType = "HOLDEM",
                                                                 .gameType = gameType,
                                                                 .placesCount = 5,
                                                                 .tourneyStatus = "TOURNEY_STARTED",
                                                                 .sngType = "CLASSIC",
                                                                 .prizes = "1000"});
        const auto game = test.injector().create<PokerGameModel>();
        game->initGame(table);
        test.get<CurrentGame>()->announce(game);
        drawers->setLeftDrawerOpen(true, 0); // each table closes it
        return game;
    }
    static void update(const Ref<PokerGameModel>& game, unsigned status) {
        tell(*game,
             {.guid = "me", .balance = 1000, .action = 7, .status = status, .index = 1, .playerCards = {}});
    }
    Button& button(const std::string& name) const {
        return *seen<Button>(*panel).at(std::ranges::find(NAMES, name) - NAMES.begin());
    }
    void press(const std::string& name) { button(name).raise(ControlEvent::TRIGGERED); }
    std::string enabled() const {
        std::string names;
        for (const std::string& name : NAMES)
            if (button(name).isEnabled()) names += name + " ";
        return names;
    }

    TestWindows test;
    Ref<popup::PopupManager> popups = test.popups;
    Ref<Drawers> drawers = make<Drawers>();
    Ref<GameSidePanelView> panel;
    int exits = 0;
    int departures = 0;
};

TEST_F(SidePanel, OffersWhatThePlayersSeatAllows) {
    EXPECT_EQ(enabled(), "exit settings ");
    const auto game = open();
    EXPECT_EQ(enabled(), "exit settings ") << "he watches";
    update(game, PokerPlayerStatus::ACTIVE);
    EXPECT_EQ(enabled(), "exit leave away rebuy settings ");
    update(game, PokerPlayerStatus::AWAY);
    EXPECT_EQ(enabled(), "exit leave rebuy settings ");
    update(game, PokerPlayerStatus::ACTIVE);
    EXPECT_EQ(enabled(), "exit leave away rebuy settings ");
    test.get<CurrentGame>()->forget(*game);
    game->destroy();
    EXPECT_EQ(enabled(), "exit settings ") << "the next table is on its way";
}

TEST_F(SidePanel, DoesWhatItsButtonsSay) {
    const auto game = open();
    update(game, PokerPlayerStatus::ACTIVE);
    press("away");
    EXPECT_EQ(test.game.asked, R"(movePlayerAway {"gameTableId":5})");
    EXPECT_EQ(enabled(), "exit leave rebuy settings ") << "before any answer";
    test.holdBalances(R"({"0":1000})");
    press("rebuy");
    EXPECT_TRUE(popups->isPopupShowing<PopupRebuyView>());
    press("leave");
    EXPECT_EQ(departures, 1);
    EXPECT_TRUE(drawers->isLeftDrawerOpen());
    press("exit");
    EXPECT_EQ(exits, 1);
    EXPECT_FALSE(drawers->isLeftDrawerOpen());
    panel->onCloseDrawer();
    press("exit");
    EXPECT_EQ(exits, 1) << "the drawer is closed";
}

TEST_F(SidePanel, AsksBeforeATourneyIsGivenUp) {
    using Question = tourney::PopupExitTourneyView;
    const auto game = open("SIT_N_GO");
    update(game, PokerPlayerStatus::ACTIVE);
    press("exit");
    ASSERT_TRUE(popups->isPopupShowing<Question>());
    EXPECT_EQ(exits, 0);
    popups->getPopup<Question>()->raise(Question::ON_NO_BUTTON_TRIGGERED);
    EXPECT_FALSE(popups->isPopupShowing<Question>());
    EXPECT_EQ(exits, 0);
    panel->onOpenDrawer();
    press("exit");
    popups->getPopup<Question>()->raise(Question::ON_YES_BUTTON_TRIGGERED);
    EXPECT_EQ(exits, 1);
}

TEST_F(SidePanel, TakesAScreenshotOnceItIsOutOfThePicture) {
    open();
    bool isOpen = true;
    int pictures = 0;
    drawers->listen(ControlEvent::CLOSE, unowned([&] { isOpen = false; }));
    test.bus().listen(foundation::ApplicationEvent::TAKE_SCREENSHOT,
                      unowned([&](const Screenshot&, foundation::ApplicationEvent& event) {
                          event.stopImmediatePropagation(); // there is no screen
                          EXPECT_FALSE(isOpen);
                          ++pictures;
                      }),
                      1);
    panel->raise(GameSidePanelView::ON_BUTTON_SCREENSHOT_TRIGGERED);
    test.pass(500);
    EXPECT_EQ(pictures, 1);
}

TEST_F(SidePanel, AnotherButtonTakesTheMeaningOfExitFromTheBackKey) {
    const auto game = open();
    update(game, PokerPlayerStatus::ACTIVE);
    panel->delayedBlinkExitButton();
    press("away");
    test.press(Key::BACK);
    EXPECT_EQ(exits, 0);
    panel->delayedBlinkExitButton();
    test.press(Key::BACK);
    EXPECT_EQ(exits, 1);
}

} // namespace
} // namespace poker::game
