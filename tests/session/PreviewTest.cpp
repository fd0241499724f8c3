#include "foundation/events/ApplicationEvent.h"
#include "lobby/LobbyGameService.h"
#include "lobby/LobbyPokerGameModel.h"
#include "lobby/LobbyPreview.h"
#include "mvc/RememberedEvents.h"
#include "support/TestFlows.h"
#include "table/GameInfoService.h"
#include "table/GameRoomService.h"

using namespace poker;
using namespace poker::lobby;
using table::EnterGameTablePayload;

namespace {

// The lobby's preview of tables, as its view steers it.
struct PreviewTest : TestFlows {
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

} // namespace
