#include <gtest/gtest.h>

#include "display/Animator.h"
#include "display/Touch.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/sound/InitSoundServiceCommand.h"
#include "game/flow/SeatEvents.h"
#include "game/view/TableViewMediator.h"
#include "game/view/seats/PlaceView.h"
#include "kit/Button.h"
#include "player/UserEvent.h"
#include "popup/CloseViewManager.h"
#include "popup/Windows.h"
#include "runtime/SoundGroup.h"
#include "support/Seen.h"
#include "support/TablePictures.h"
#include "support/TestPlayer.h"
#include "support/TestStage.h"
#include "table/GameEvent.h"

namespace poker::game {
namespace {

// A table on the stage, with all its mediators, and a finger.
struct Seats : testing::Test {
    Seats() {
        addTablePictures();
        stage->native = native;
        const auto mediators = test.get<MediatorMap>();
        stage->objectAdded.add(bind(mediators.get(), &MediatorMap::mediate));
        stage->objectRemoved.add(bind(mediators.get(), &MediatorMap::unmediate));
        test.bus().listen(table::GameEvent::ON_TAKE_PLACE,
                          unowned([this](const TakePlace& place) { asked.push_back(place.placeIndex); }));
    }
    ~Seats() override {
        stage->removeChildren();
        game->destroy();
        test.advance(30'000); // questions that nobody answers end by then
    }

    void open(const std::string& kind = "REGULAR") {
        const auto table = make<table::TableModel>();
        table->init({.id = 5, .minBlind = 50, .pokerType = "HOLDEM", .gameType = kind, .placesCount = 5});
        game->initGame(table);
        const auto tables = test.get<IGameObjectDescriptor>();
        tables->init();
        game->metaTable = tables->determinePreferredMetaTable(5, false, false);
        test.get<RememberedEvents>()->remember(foundation::ApplicationEvent::CREATE_GAME);
        test.bus().raise(foundation::ApplicationEvent::CREATE_GAME, game);
        view = make<TableView>();
        stage->addChild(view);
        view->moveTo(100, 90);
        view->showGame();
        for (const Ref<PlaceView>& seat : view->seats()) // there is no theme here
            seat->sitButton()->setSize(20, 20);
        frame();
    }
    void player(const std::string& guid, unsigned index, unsigned status = PokerPlayerStatus::ACTIVE,
                unsigned action = PokerPlayerAction::WAITING) {
        const table::UpdatePokerPlayerContract update{table::PokerPlayerContract{.guid = guid,
                                                                                 .balance = 1000,
                                                                                 .action = action,
                                                                                 .status = status,
                                                                                 .index = index,
                                                                                 .playerCards = {}}};
        game->onPlayerUpdate(&update);
        frame();
    }
    void frame() {
        animator.advance();
        ValidationQueue::get().validateAll();
    }
    void pass(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) {
            test.advance(100);
            frame();
        }
    }
    Point middleOf(const DisplayObject& object) {
        const Rectangle bounds = object.boundsIn(*stage);
        return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    }
    void tap(const DisplayObject& object) {
        const Point middle = middleOf(object);
        test.loop.loop.turn([&] { touches.press(1, middle); });
        test.loop.loop.turn([&] { touches.release(1, middle); });
        frame();
    }
    PlaceView& seat(int index) { return *view->seats().at(index); }
    // "f" a free chair, "r" reserved, "p" a player, "-" nothing.
    std::string states() {
        std::string all;
        for (const Ref<PlaceView>& seat : view->seats()) {
            const bool hasChair = seat->sitButton()->visible();
            all += seat->player().parent()          ? 'p'
                   : !hasChair                      ? '-'
                   : seat->sitButton()->touchable() ? 'f'
                                                    : 'r';
        }
        return all;
    }

    TestPlayer test;
    Animator animator;
    Ref<TestStage> native = make<TestStage>();
    Ref<popup::CloseViewManager> backKey = make<popup::CloseViewManager>(*native);
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
    TouchProcessor touches{*stage};
    Ref<PokerGameModel> game = test.injector().create<PokerGameModel>();
    Ref<TableView> view;
    std::vector<int> asked;
};

TEST_F(Seats, ATapOnAFreeChairAsksForIt) {
    open();
    EXPECT_EQ(states(), "fffff");
    tap(*seat(3).sitButton());
    EXPECT_EQ(asked, std::vector<int>{3});
    player("anna", 3, PokerPlayerStatus::RESERVED);
    EXPECT_EQ(states(), "fffrf");
    tap(*seat(3).sitButton());
    EXPECT_EQ(asked, std::vector<int>{3}) << "anna is buying in";
}

TEST_F(Seats, ShowWhoSitsAndWhereOneCan) {
    open();
    player("anna", 1);
    EXPECT_EQ(states(), "fpfff");
    test.server.answer(R"({"globalUserId":"anna","nickName":"Anna"})");
    test.loop.settle();
    EXPECT_EQ(seat(1).avatar().nickName(), "Anna");
    player("me", 2);
    EXPECT_EQ(states(), "-pp--") << "one chair is enough";
    player("", 1);
    EXPECT_EQ(states(), "--p--");
    EXPECT_FALSE(seat(1).avatar().data());
    player("", 2);
    EXPECT_EQ(states(), "fffff");
}

TEST_F(Seats, WhoComesBackInAHandSeesWhatHisCardsMake) {
    foundation::LocaleUtil::getInstance()->setStringByTag("pair", "A pair");
    open();
    game->setPlayers({{.guid = "me",
                       .action = PokerPlayerAction::WAITING,
                       .status = PokerPlayerStatus::ACTIVE,
                       .index = 2,
                       .playerCards = cards::CardContract{.values = "3,16", .count = 2}}});
    game->addPlayerToPlace(game->mePokerPlayer());
    frame();
    game->mePokerPlayer()->setCombination({3, 16}, "pair");
    frame();
    EXPECT_NE(seenTexts(seat(2).pocket()).find("A pair"), std::string::npos);
}

TEST_F(Seats, TheRingRunsForThePlayerToAct) {
    open();
    player("anna", 1);
    const Ref<PokerPlayerModel> anna = game->places().getPlaceByIndex(1)->pokerPlayerModel();
    int alerts = 0;
    seat(1).player().listen(PokerPlayerView::ON_PROGRESS_TIME_ALERT, unowned([&] { ++alerts; }));
    anna->setActive(true);
    pass(game->actionRegularTimeInSeconds() / 2);
    EXPECT_NEAR(seat(1).player().progress(), 0.5, 0.02);
    EXPECT_EQ(alerts, 0);
    pass(game->actionRegularTimeInSeconds() / 4);
    EXPECT_EQ(alerts, 1);
    anna->setActive(false);
    pass(1);
    EXPECT_EQ(seat(1).player().progress(), 0);
}

// As when the table of a lost connection can't be opened again.
TEST_F(Seats, TheAlarmOfATurnEndsWithItsSeat) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    test.injector().create<foundation::InitSoundServiceCommand>()->run();
    const Ref<SoundGroup> sounds = SoundGroup::named("sound");
    open();
    player("me", 2);
    game->mePokerPlayer()->setActive(true);
    pass(0.8 * game->actionRegularTimeInSeconds());
    ASSERT_EQ(sounds->playing(foundation::SoundName::TIK_TAK), 1);
    stage->removeChildren();
    EXPECT_EQ(sounds->playing(foundation::SoundName::TIK_TAK), 0);
}

TEST_F(Seats, ATapOnAPlayerShowsHisProfile) {
    struct Profiles final : Object, popup::Window<popup::ProfileOpening> {
        void open(const popup::ProfileOpening& opening, bool) override { shown = opening.user; }
        bool isOpen() const override { return false; }
        Ref<player::UserBaseModel> shown;
    };
    const auto profiles = make<Profiles>();
    test.injector().map<popup::Window<popup::ProfileOpening>>().toValue(profiles);
    open();
    player("anna", 1);
    tap(seat(1).avatar());
    ASSERT_TRUE(profiles->shown);
    EXPECT_EQ(profiles->shown->globalUserId(), "anna");

    // With a mouse his menu opens first.
    profiles->shown = nullptr;
    constexpr int MOUSE = 0;
    const Rectangle avatar = seat(1).avatar().boundsIn(*stage);
    const Point face{avatar.x + avatar.width / 3, avatar.y + avatar.height / 2}; // seats are small here
    touches.move(MOUSE, {0, 0});
    touches.move(MOUSE, face);
    pass(1);
    ASSERT_TRUE(seat(1).avatarMenu().isShowing());
    test.loop.loop.turn([&] { touches.press(MOUSE, face); });
    test.loop.loop.turn([&] { touches.release(MOUSE, face); });
    pass(1);
    EXPECT_TRUE(profiles->shown);
    EXPECT_FALSE(seat(1).avatarMenu().isShowing()) << "it would lie in the way";
}

TEST_F(Seats, APointerOverAPlayerOffersToRespectHim) {
    open();
    player("anna", 1);
    test.user->updateAvailableRespectsAmount(1);
    std::string respected;
    test.bus().listen(player::UserEvent::SEND_RESPECT, unowned([&](const Ref<player::UserBaseModel>& user) {
                          respected = std::string(user->globalUserId());
                      }));
    const profile::PopUpMenu& menu = seat(1).avatarMenu();
    touches.move(0, middleOf(seat(1).avatar()));
    pass(1);
    ASSERT_TRUE(menu.isShowing());
    tap(*menu.buttonAt(2)); // beside the ways to her profile and to the gifts
    EXPECT_EQ(respected, "anna");
    EXPECT_TRUE(menu.isShowing()) << "one may give more";
}

} // namespace
} // namespace poker::game
