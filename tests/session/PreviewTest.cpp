#include "foundation/events/ApplicationEvent.h"
#include "game/view/IGameObjectDescriptor.h"
#include "lobby/preview/LobbyGameService.h"
#include "lobby/preview/LobbyGameView.h"
#include "lobby/preview/LobbyPlaceView.h"
#include "lobby/preview/LobbyPokerGameModel.h"
#include "lobby/preview/LobbyPreview.h"
#include "mvc/RememberedEvents.h"
#include "support/TestFlowWindows.h"
#include "table/GameInfoService.h"
#include "table/GameRoomService.h"

using namespace poker;
using namespace poker::lobby;
using table::EnterGameTablePayload;

namespace {

// The lobby's preview of tables, as its view steers it.
struct PreviewTest : TestFlowWindows {
    void SetUp() override {
        TestFlows::SetUp();
        lobby = session.get<LobbyGameService>();
        bool isKnown = false; // which tables a room may show
        session.get<table::GameInfoService>()->getTableBlinds().then(unowned([&] { isKnown = true; }));
        ASSERT_TRUE(soon([&] { return isKnown; }));
    }
    Ref<EnterLobbyPokerGameCommand::Opening> open(int tableId) {
        const auto opening = make<EnterLobbyPokerGameCommand::Opening>();
        opening->promise().then(unowned([this](const Ref<LobbyPokerGameModel>& game) { preview = game; }),
                                unowned([this] { ++failures; }));
        session.commands().run<EnterLobbyPokerGameCommand>(EnterGameTablePayload::withTableID(tableId),
                                                           opening);
        return opening;
    }
    bool isShown() {
        return static_cast<bool>(session.context.get<RememberedEvents>()->last(
            foundation::ApplicationEvent::CREATE_WEBCAM_POKER_GAME));
    }

    Ref<LobbyGameService> lobby;
    Ref<LobbyPokerGameModel> preview;
    int failures = 0;
};

TEST_F(PreviewTest, pagesFollowsItsPlayersAndLeadsToASeat) {
    EXPECT_EQ(lobby->getNextTableId(), 0) << "there is none yet";
    lobby->getTables(20000, 3);
    ASSERT_TRUE(soon([&] { return lobby->tablesCount() == 3; }));
    const int first = lobby->getCurrentTable();
    const int last = lobby->getPrevTableId();
    EXPECT_NE(last, first);
    EXPECT_EQ(lobby->getNextTableId(), first);

    lobby->subscribeOnUpdate();
    open(last);
    ASSERT_TRUE(soon([&] { return static_cast<bool>(preview); }));
    const auto anna = make<server::Player>();
    anna->globalUserId = "anna";
    auto& dealer = session.server->tables->byId(first);
    const auto listed = session.get<table::GameRoomService>()->getRoomsByTypes({})[0]->getTableById(first);
    const int players = listed->usersCount();
    dealer.reserve(dealer.table().freeSeat(), *anna);
    ASSERT_TRUE(soon([&] { return listed->usersCount() == players + 1; }));
    dealer.leave(*anna);
    lobby->unSubscribeOnUpdate();
    EXPECT_EQ(lobby->tablesCount(), 0);

    const auto before = preview;
    constexpr int NOT_VIDEO = 1;
    open(NOT_VIDEO);
    ASSERT_TRUE(soon([&] { return preview != before; }));
    EXPECT_FALSE(before->isGameValid());
    auto& table = session.server->tables->byId(NOT_VIDEO);
    EXPECT_EQ(preview->places().busyPlacesCount(), table.table().playerCount());

    const int place = preview->places().getRandomFreePlace()->index();
    table.reserve(place, *anna);
    ASSERT_TRUE(soon([&] { return preview->places().getPlaceByIndex(place)->isBusy(); }));
    table.leave(*anna);
    ASSERT_TRUE(soon([&] { return preview->places().getPlaceByIndex(place)->isFree(); }));

    lobby->enterGame(NOT_VIDEO, place);
    ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
    buyIn(game()->table().minDeposit());
    ASSERT_TRUE(soon([&] { return isSitting(); }));
    EXPECT_EQ(game()->mePokerPlayer()->index(), place);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(session.loop.uncaught, std::vector<std::string>());
}

TEST_F(PreviewTest, whatStillLoadsEndsWithTheLobby) {
    open(100'000);
    ASSERT_TRUE(soon([&] { return failures == 1; }));

    session.server->play({.method = "getTablePlayers", .times = 1, .isHeld = true});
    asked.clear();
    const auto opening = open(10);
    ASSERT_TRUE(soon([&] { return !asked.empty() && asked.back() == "getTablePlayers"; }));
    ASSERT_TRUE(enterTable(10));
    session.server->release();
    // The open table still hears of what happens there.
    dealer().reserve(game()->places().getRandomFreePlace()->index(), *me);
    ASSERT_TRUE(soon([&] { return static_cast<bool>(game()->mePokerPlayer()); }));
    EXPECT_FALSE(opening->isCompleted());
    EXPECT_FALSE(isShown());
    EXPECT_EQ(failures, 1);
}

// The same on the screen.
struct LobbyTableTest : PreviewTest {
    void openLobby(bool hasLayouts = true) {
        if (hasLayouts) session.get<game::IGameObjectDescriptor>()->init();
        view = make<LobbyGameView>(683, 261);
        stage->addChild(view);
    }
    bool isAsked(const std::string& method) {
        return soon([&] { return std::ranges::find(asked, method) != asked.end(); });
    }
    bool showsTable() {
        return soon([&] { return view->isPlayable() && !view->isLoading(); });
    }
    std::string prompts() {
        std::string all;
        for (const std::string& text : session.prompts->shown)
            all += text + ";";
        return all;
    }
    Ref<LobbyPokerGameModel> shown() {
        return session.get<RememberedEvents>()
            ->last(foundation::ApplicationEvent::CREATE_WEBCAM_POKER_GAME)
            ->data.object<LobbyPokerGameModel>();
    }

    Ref<LobbyGameView> view;
};

TEST_F(LobbyTableTest, showsWhoSitsThereAndLeadsToASeat) {
    openLobby();
    ASSERT_TRUE(showsTable());
    const int first = shown()->table().id();
    view->raise(LobbyGameView::LEFT_BUTTON_TRIGGERED);
    EXPECT_FALSE(view->isPlayable() || view->areArrowsEnabled()) << "while it loads";
    ASSERT_TRUE(showsTable());
    EXPECT_NE(shown()->table().id(), first);
    view->raise(LobbyGameView::RIGHT_BUTTON_TRIGGERED);
    ASSERT_TRUE(showsTable());
    EXPECT_EQ(shown()->table().id(), first);
    while (shown()->table().video()) { // a seat there wants a camera
        view->raise(LobbyGameView::RIGHT_BUTTON_TRIGGERED);
        ASSERT_TRUE(showsTable());
    }

    const int tableId = shown()->table().id();
    const auto anna = make<server::Player>();
    anna->globalUserId = "anna";
    auto& table = session.server->tables->byId(tableId);
    const int seat = table.table().freeSeat();
    const auto& place = view->room().places().at(static_cast<std::size_t>(seat));
    const auto count = [&](int more) {
        return std::to_string(table.table().playerCount() + more) + " / " +
               std::to_string(view->room().places().size());
    };
    const std::string before = count(0);
    EXPECT_EQ(view->count().text(), before);
    EXPECT_FALSE(place->avatar().visible());
    table.reserve(seat, *anna);
    table.sitDown(*anna, static_cast<server::Chips>(shown()->table().minDeposit()));
    ASSERT_TRUE(soon([&] { return view->count().text() != before; }));
    EXPECT_TRUE(place->avatar().visible());
    table.leave(*anna);
    ASSERT_TRUE(soon([&] { return view->count().text() == before; }));

    place->raiseBubbling(LobbyPlaceView::SIT_BUTTON_TRIGGERED, seat);
    ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
    EXPECT_EQ(game()->table().id(), tableId);
    EXPECT_EQ(session.loop.uncaught, std::vector<std::string>());
}

TEST_F(LobbyTableTest, withoutTablesItStopsLoadingUntilTheNextConnection) {
    for (const bool isFailed : {false, true}) {
        session.prompts->shown.clear();
        server::Script script{.method = "getBudgetTables", .times = -1, .isFailed = isFailed};
        if (!isFailed) script.body = parseJson(R"({"tables":[]})");
        session.server->play(script);
        openLobby();
        ASSERT_TRUE(until([&] { return !view->isLoading(); }));
        EXPECT_FALSE(view->isPlayable() || view->areArrowsEnabled());
        EXPECT_EQ(session.prompts->shown.size(), 1U) << prompts();

        session.server->clearScripts();
        ASSERT_TRUE(reconnect());
        EXPECT_TRUE(showsTable());
        stage->removeChildren();
    }
}

TEST_F(LobbyTableTest, aTableThatItCannotDrawIsPassedOver) {
    openLobby(false);
    ASSERT_TRUE(soon([&] { return view->areArrowsEnabled(); }));
    EXPECT_FALSE(view->isPlayable() || view->isLoading());
    EXPECT_EQ(session.prompts->shown.size(), 1U) << prompts();

    session.get<game::IGameObjectDescriptor>()->init();
    view->raise(LobbyGameView::RIGHT_BUTTON_TRIGGERED);
    EXPECT_TRUE(showsTable());
}

TEST_F(LobbyTableTest, aConnectionLostWhileItLoadsIsNoNews) {
    for (const char* question : {"getBudgetTables", "getTablePlayers"}) {
        session.server->play({.method = question, .times = 1, .isHeld = true});
        asked.clear();
        openLobby();
        ASSERT_TRUE(isAsked(question));
        ASSERT_TRUE(reconnect());
        EXPECT_TRUE(showsTable()) << question;
        session.server->release();
        EXPECT_EQ(prompts(), "") << question;
        stage->removeChildren();
    }
}

TEST_F(LobbyTableTest, whatLoadsEndsWithTheLobby) {
    for (const char* question : {"getBudgetTables", "getTablePlayers"}) {
        session.server->play({.method = question, .times = 1, .isHeld = true});
        asked.clear();
        openLobby();
        ASSERT_TRUE(isAsked(question));
        stage->removeChildren();
        view = nullptr;
        session.server->release();
        ASSERT_TRUE(reconnect()); // all that was asked before has an end by then
        EXPECT_FALSE(isShown()) << question;
        EXPECT_EQ(prompts(), "") << question;
        EXPECT_EQ(lobby->tablesCount(), 0);
    }
    openLobby();
    EXPECT_TRUE(showsTable());
    EXPECT_EQ(session.loop.uncaught, std::vector<std::string>());
}

} // namespace
