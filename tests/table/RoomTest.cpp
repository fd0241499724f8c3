#include <gtest/gtest.h>

#include "support/TestPlayer.h"
#include "table/GameRoomService.h"

using namespace poker;
using namespace poker::table;

namespace {

struct RoomTest : testing::Test {
    RoomTest() { RoomType::SMALL.minBet = 50; }
    ~RoomTest() override { RoomType::SMALL.minBet = NaN; }

    static std::string table(int id, const std::string& more = "", int blind = 50) {
        return R"({"id":)" + std::to_string(id) + R"(,"minBlind":)" + std::to_string(blind) +
               R"(,"pokerType":"HOLDEM","gameType":"REGULAR","placesCount":9,"name":"T")" + more + "}";
    }
    void answer(const std::string& tables) {
        test.game.answer(R"({"tables":[)" + tables + "]}");
        test.loop.settle();
    }
    void update(const std::string& table) {
        test.game.push(2, R"({"table":)" + table + "}", "HOLDEM_REGULAR_SMALL");
    }
    std::string ids() const {
        std::string text;
        for (const auto& table : room->tables())
            text += std::to_string(table->id()) + " ";
        return text;
    }

    TestPlayer test;
    Ref<GameRoomService> rooms = test.get<GameRoomService>();
    Ref<RoomModel> room = rooms->getOrCreateRoomModel({.type = &RoomType::SMALL, .pokerType = "HOLDEM"});
};

TEST_F(RoomTest, oneLoadIsSharedAndKept) {
    std::string seen;
    const auto remember = unowned([&](const List<TableContract>&) { seen += ids() + "/ "; });
    room->getTables().then(remember);
    room->getTables(50, false).then(remember);
    EXPECT_EQ(test.game.questions, 1);
    const std::string unknown = R"({"id":8,"minBlind":50,"pokerType":"BRIDGE","gameType":"REGULAR"})";
    const std::string further =
        R"({"id":7,"minBlind":50,"pokerType":"HOLDEM","gameType":"SIT_N_GO","placesCount":9,)"
        R"("tourneyStatus":"REGISTRATION","sngType":"CLASSIC","mainTable":3})";
    answer(table(1) + "," + table(5, "", 10) + "," + unknown + "," + further + "," + table(0) + "," +
           table(2));
    EXPECT_EQ(seen, "1 2 / 1 2 / ");

    const Ref<TableModel> first = room->getTableById(1);
    room->getBudgetTables(20000, 50).then(remember);
    EXPECT_EQ(test.game.questions, 1);
    room->getBudgetTables(5000, 50, false);
    EXPECT_NE(test.game.asked.find(R"("amount":16000)"), std::string::npos) << test.game.asked;
    answer(table(1) + "," + table(3));
    EXPECT_EQ(ids(), "1 2 3 ");
    EXPECT_EQ(room->getTableById(1), first);
}

TEST_F(RoomTest, aLoadThatFailsIsTriedAnew) {
    std::string error;
    const auto remember = unowned([&](const Ref<Error>& reason) { error = reason->text(); });
    room->getTables().otherwise(remember);
    test.game.answer("{}");
    test.game.answer("{}", "error");
    test.advance(10'000);
    EXPECT_EQ(test.game.questions, 3);
    EXPECT_EQ(error, "Error: Get tables error");
    room->getBudgetTables(20000, 50).otherwise(remember);
    test.game.answer("{}");
    EXPECT_EQ(test.game.questions, 4) << "an answer without tables is final here";
    test.loop.settle();
    room->getTables();
    answer(table(1));
    EXPECT_EQ(ids(), "1 ");
}

TEST_F(RoomTest, followsItsTablesWhileSomebodyLooks) {
    std::vector<int> opened;
    room->newTableAddedSignal.add(
        unowned([&](const Ref<TableModel>& table) { opened.push_back(table->id()); }));
    room->subscribeOnUpdate();
    EXPECT_EQ(test.game.topics, std::vector<std::string>{"HOLDEM_REGULAR_SMALL"});
    update(table(1));
    EXPECT_EQ(ids(), "") << "nothing is loaded yet";
    room->getTables();
    answer(table(1));
    update(table(1, R"(,"usersCount":4,"averageStack":700)"));
    update(table(2));
    update(table(3, "", 10));
    test.game.push(2, "{}", "HOLDEM_REGULAR_SMALL");
    EXPECT_EQ(room->getTableById(1)->usersCount(), 4);
    EXPECT_EQ(room->getTableById(1)->averageStack(), 700);
    EXPECT_EQ(opened, std::vector<int>{2});

    int changes = 0;
    room->updateFriendsAtTableSignal.add(unowned([&] { ++changes; }));
    rooms->setFriendSittingOnTable(2, true);
    EXPECT_EQ(changes, 1);

    room->unSubscribeOnUpdate();
    EXPECT_EQ(ids(), "");
    EXPECT_TRUE(test.game.topics.empty());
    room->getTables();
    EXPECT_EQ(test.game.questions, 2);
    answer(table(1));
    update(table(4));
    EXPECT_EQ(ids(), "1 ");
}

TEST_F(RoomTest, thereIsOneOfEachKind) {
    EXPECT_EQ(rooms->getOrCreateRoomModel({.type = &RoomType::SMALL, .pokerType = "HOLDEM"}), room);
    const auto other = rooms->getOrCreateRoomModel({.pokerType = "HOLDEM", .videoType = VideoType::IS_VIDEO});
    rooms->getOrCreateRoomModel({.pokerType = "OMAHA"});
    EXPECT_EQ(rooms->getRoomsByTypes({.pokerType = "HOLDEM", .gameType = "REGULAR"}),
              (std::vector{room, other}));
    EXPECT_EQ(rooms->getRoomsByTypes({.videoType = VideoType::ANY}).size(), 2u);
}

TEST_F(RoomTest, theWebCamRoomShowsCompanyFirst) {
    room = rooms->getOrCreateRoomModel<WebCamPokerRoomModel>({.videoType = VideoType::IS_VIDEO});
    room->depositAvailable = 1000;
    room->subscribeOnUpdate();
    room->getBudgetTables(20000, 15);
    const auto open = [](int id, int players, int deposit) {
        return table(id, R"(,"video":true,"usersCount":)" + std::to_string(players) + R"(,"minDeposit":)" +
                             std::to_string(deposit));
    };
    std::string tables = open(1, 0, 400);
    // Many equal ones, among them some whose deposit is just what there is.
    for (int id = 2; id <= 16; ++id)
        tables += "," + open(id, 1, id % 3 == 0 ? 400 : id % 3 == 1 ? 1000 : 4000);
    answer(tables);
    EXPECT_EQ(ids(), "3 6 9 12 15 4 7 10 13 16 2 5 8 11 14 1 ");

    const auto tell = [this](int id, bool isEmpty) {
        test.server.push(39,
                         R"({"tableId":)" + std::to_string(id) + R"(,"minBlind":50,"isEmpty":)" +
                             (isEmpty ? "true}" : "false}"),
                         "LobbyTables");
    };
    tell(3, true);
    tell(6, true);
    EXPECT_EQ(room->tablesCount(), 15) << "there are few enough";
    EXPECT_FALSE(room->getTableById(3));
    tell(20, false);
    EXPECT_EQ(room->tables().back()->id(), 20);
}

} // namespace
