/*
 * Runs the table requests against a played server, which keeps the text of the last request,
 * counts the questions and answers when the test says so. The first tests compare what the service
 * sends, or see that it throws before sending. The others follow a search for similar tables from
 * the event to the screen that listens, and pushed room news to the handlers.
 */
#include <gmock/gmock.h>

#include "connection/providers/GameProvider.h"
#include "support/PlayedServer.h"
#include "table/GameProviderService.h"
#include "table/RoomType.h"
#include "table/TakeLookLikeTablesCommand.h"

namespace poker::table {
namespace {

using testing::ElementsAre;

// Stands for the view that waits for similar tables, and notes each call as a short text so that a
// test can compare the whole sequence.
struct Screen : Object, GetTablesListener {
    void onTablesComplete(const List<TableContract>& tables) override {
        heard.push_back(std::to_string(tables.size()) + " tables");
    }
    void onTablesError(const Ref<Error>&) override { heard.push_back("none"); }
    std::vector<std::string> heard;
};

// The members are built in this order: the server needs the context, and the service comes from
// the injector of that context.
struct TableServiceTest : testing::Test, Object {
    TestContext test;
    PlayedServer<connection::GameProvider> server{test};
    Ref<TableService> tables = test.injector().create<TableService>();
    connection::Responder<TablesContract> forTables;
    connection::Responder<TableContractWrapper> forTable;
};

TEST_F(TableServiceTest, SaysAnyInTheWayOfEachRequest) {
    // A choice left open is written differently in each request: as a full mask of 31, as null, as
    // the word ANY or as flags that are all false. With VideoType::ANY, takeActiveTablePlayer
    // sends isVideo true while getBudgetTables sends both of its video flags as false.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { tables->getTableByCriteria({.pokerType = PokerType::HOLDEM}, forTable, 5); },
         R"(getTableByCriteria {"pokerType":"HOLDEM","tableType":31,"amount":null})"},
        {[&] { tables->getTables("HOLDEM", "REGULAR", RoomType::SMALL, forTables, 5); },
         R"(getTables {"pokerType":"HOLDEM","gameType":"REGULAR","roomType":"SMALL","tableCount":0})"},
        {[&] { tables->getTablesByVideo("ANY", "ANY", RoomType::ALL, VideoType::IS_VIDEO, forTables, 5); },
         R"(getTablesByVideo {"pokerType":null,"gameType":null,"roomType":null,"isVideo":true,"tableCount":0})"},
        {[&] { tables->getBudgetTables("OMAHA", "ANY", VideoType::ANY, 16000, 50, forTables, 5); },
         R"(getBudgetTables {"pokerType":"OMAHA","gameType":null,"isVideo":false,"notVideo":false,)"
         R"("amount":16000,"tableCount":50})"},
        {[&] { tables->takeActiveTablePlayer({.videoType = VideoType::NOT_VIDEO}, forTable, 5); },
         R"(takeActiveTablePlayer {"pokerType":"ANY","gameType":"ANY","gameTableId":-1,"isVideo":false,)"
         R"("fivePlaces":false,"ninePlaces":false,"standardTable":false,"fastTable":false,"amount":null,)"
         R"("fastSit":true})"},
        {[&] {
             tables->takeActiveTablePlayer(
                 {.amount = 5, .tableType = TableType::FAST, .placeType = PlaceType::FIVE}, forTable, 5);
         },
         R"(takeActiveTablePlayer {"pokerType":"ANY","gameType":"ANY","gameTableId":-1,"isVideo":true,)"
         R"("fivePlaces":true,"ninePlaces":false,"standardTable":false,"fastTable":true,"amount":5,)"
         R"("fastSit":true})"},
    };
    for (const auto& [ask, request] : cases) {
        ask();
        EXPECT_EQ(server.asked, request);
    }
}

TEST_F(TableServiceTest, SendsNothingThatTheServerCantAnswer) {
    // This request can't do without a poker type. getTables wants a definite poker type, game type
    // and room, while getTablesByVideo takes ANY for those but wants a definite video type.
    EXPECT_THROW(tables->getTableByCriteria({}, forTable, 5), ArgumentError);
    EXPECT_THROW(tables->getTables("ANY", "REGULAR", RoomType::SMALL, forTables, 5), ArgumentError);
    EXPECT_THROW(tables->getTables("OMAHA", "ANY", RoomType::SMALL, forTables, 5), ArgumentError);
    EXPECT_THROW(tables->getTables("OMAHA", "REGULAR", RoomType::ALL, forTables, 5), ArgumentError);
    EXPECT_THROW(tables->getTablesByVideo("OMAHA", "REGULAR", RoomType::ALL, VideoType::ANY, forTables, 5),
                 ArgumentError);
    EXPECT_EQ(server.questions, 0);
}

TEST_F(TableServiceTest, TheScreenHearsWhichTablesAreLikeItsOwn) {
    // The command must work with the same service as the test, so the instance is mapped and not
    // the class.
    test.injector().map<TableService>().toValue(tables);
    test.events().map(GameEvent::TAKE_LOOK_LIKE_TABLES).toCommand<TakeLookLikeTablesCommand>();
    auto screen = make<Screen>();
    // The event holds the listener weakly, so the local screen is what keeps it alive.
    const auto look = [&] {
        test.bus().raise(GameEvent::TAKE_LOOK_LIKE_TABLES,
                         LookLikeTables{.criteria = {.pokerType = "OMAHA", .placeType = PlaceType::NINE},
                                        .gameTableId = 7,
                                        .minDeposit = 4000,
                                        .maxDeposit = 40000,
                                        .listener = Weak<GetTablesListener>(screen)});
    };
    look();
    EXPECT_EQ(server.asked, R"(takeLookLikeTables {"pokerType":"OMAHA","placeCount":9,"isVideo":true,)"
                            R"("gameTableId":7,"minAmount":4000,"maxAmount":40000})");
    // An empty list counts as a failed try, just like a silence, and the search asks again. The
    // third try brings two tables, and that is the first thing the screen hears.
    server.answer(R"({"tables":[]})");
    test.advance(5000); // the second try gets no answer
    server.answer(R"({"tables":[{"id":8},{"id":9}]})");
    look();
    // Three answers without a list use up the tries. The two searches make 3 + 3 = 6 questions,
    // and the screen hears one error and not three.
    for (int tries = 0; tries < 3; ++tries)
        server.answer("{}");
    EXPECT_EQ(server.questions, 6);
    EXPECT_THAT(screen->heard, ElementsAre("2 tables", "none"));
    look();
    // With its last reference gone, the answer finds no listener, and this must not raise an error
    // in the loop.
    screen = nullptr;
    server.answer(R"({"tables":[{"id":8}]})");
    EXPECT_TRUE(test.loop.uncaught.empty());
}

TEST_F(TableServiceTest, NewsOfARoomReachItsHandlersAndThoseForAll) {
    const auto game = test.injector().create<GameProviderService>();
    std::vector<std::string> heard;
    // The name is captured by value because the handler outlives this call, while the list is
    // shared by reference.
    const auto noteAs = [&](const std::string& name) {
        return GameProviderService::TableHandler(bind(this, [&heard, name](const TableContractWrapper* news) {
            heard.push_back(name + " " + std::to_string(news->table->id));
        }));
    };
    // The handlers are kept in variables because removing one takes the same handler that was
    // added.
    const auto small = noteAs("small");
    const auto all = noteAs("all");
    const auto push = [&](int id) {
        server.push(2, "{\"table\":{\"id\":" + std::to_string(id) + "}}", "HOLDEM_REGULAR_SMALL");
    };
    game->subscribeOnRoomUpdate("HOLDEM", "REGULAR", RoomType::SMALL);
    EXPECT_THAT(server.topics, ElementsAre("HOLDEM_REGULAR_SMALL"));
    game->addRoomTablesUpdateListener(small, "HOLDEM", "REGULAR", RoomType::SMALL);
    game->addAllTablesUpdateHandler(all);
    push(1);
    game->removeRoomTablesUpdateListener(small, "HOLDEM", "REGULAR", RoomType::SMALL);
    push(2);
    game->removeAllTablesUpdateHandler(all);
    game->addRoomTablesUpdateListener(small, "HOLDEM", "REGULAR", RoomType::SMALL);
    push(3);
    // The first news reaches both handlers, the second the one for all rooms, the third the room's
    // own after it was added again. Which of the two hears the first news earlier is left open.
    EXPECT_THAT(heard, testing::UnorderedElementsAre("small 1", "all 1", "all 2", "small 3"));
    // The topic is given up although the room's handler is still registered.
    game->unSubscribeOnRoomUpdate("HOLDEM", "REGULAR", RoomType::SMALL);
    EXPECT_TRUE(server.topics.empty());
}

} // namespace
} // namespace poker::table
