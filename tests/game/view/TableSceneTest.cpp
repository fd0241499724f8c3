#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "foundation/events/ApplicationEvent.h"
#include "foundation/format/NumberFormatter.h"
#include "game/view/MetaTable.h"
#include "game/view/TableViewMediator.h"
#include "support/FiveSeats.h"
#include "support/TestWindows.h"

namespace poker::game {
namespace {

// The open table of a player who watches, and its scene.
struct TableScene : testing::Test {
    TableScene() {
        openFiveSeats(*game, *test.get<IGameObjectDescriptor>());
        view = make<TableView>();
        test.injector().map<TableView>().toValue(view);
        mediator = test.injector().create<TableViewMediator>();
        mediator->initialize();
    }
    void sit(const std::string& guid, unsigned index) {
        tell(*game, {.guid = guid, .balance = 1000, .action = 7, .index = index, .playerCards = {}});
    }
    std::size_t chairs() const { return view->layers().chairs->numChildren(); }
    bool isWaiting() const { return view->info().numChildren() == 3; } // besides felt and logo

    TestWindows test;
    Ref<PokerGameModel> game = test.injector().create<PokerGameModel>();
    Ref<TableView> view;
    Ref<TableViewMediator> mediator;
};

TEST_F(TableScene, IsBuiltOnceItsGameIsToBeSeen) {
    test.get<RememberedEvents>()->remember(foundation::ApplicationEvent::CREATE_GAME);
    test.bus().raise(foundation::ApplicationEvent::CREATE_GAME, game);
    EXPECT_EQ(chairs(), 0U) << "only a preview";
    view->showGame();
    EXPECT_EQ(chairs(), 5U);
    view->showGame();
    EXPECT_EQ(chairs(), 5U);
}

TEST_F(TableScene, SaysThatALonePlayerWaits) {
    view->showGame();
    test.bus().raise(foundation::ApplicationEvent::CREATE_GAME, game);
    sit("anna", 1);
    EXPECT_FALSE(isWaiting()) << "the player himself only watches";
    sit("", 1);
    sit("me", 2);
    EXPECT_TRUE(isWaiting());
    sit("bob", 0);
    EXPECT_FALSE(isWaiting());
    sit("", 0);
    EXPECT_TRUE(isWaiting());
    sit("", 2);
    EXPECT_FALSE(isWaiting());
}

TEST_F(TableScene, TheFeltNamesTheBlindsInThePlayersLanguage) {
    const auto felt = make<TableInfoView>();
    test.stage->addChild(felt);
    felt->setBlinds(2500, 5000);
    for (const auto& [language, blinds] : {std::pair{"de", "2.500/5.000"}, {"en", "2,500/5,000"}}) {
        foundation::NumberFormatter::setLocaleID(language);
        Words::renew();
        EXPECT_THAT(test.texts(), testing::HasSubstr(blinds));
    }
}

TEST_F(TableScene, TheCroupierIsSilentFourSecondsAfterHerLastWord) {
    view->init(*game->metaTable);
    const std::size_t layers = view->numChildren();
    view->showCroupierSpeech("A pair");
    test.pass(3000);
    view->showCroupierSpeech("Two pairs");
    test.pass(3000);
    EXPECT_EQ(view->numChildren(), layers + 1);
    test.pass(1100);
    EXPECT_EQ(view->numChildren(), layers);
}

} // namespace
} // namespace poker::game
