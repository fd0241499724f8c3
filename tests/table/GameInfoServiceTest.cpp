#include <gmock/gmock.h>

#include "connection/providers/GameProvider.h"
#include "support/PlayedServer.h"
#include "table/GameInfoService.h"
#include "table/RoomType.h"

namespace poker::table {
namespace {

struct GameInfoServiceTest : testing::Test {
    GameInfoServiceTest() { forgetLimits(); }
    ~GameInfoServiceTest() override { forgetLimits(); }
    static void forgetLimits() {
        for (RoomType* room : RoomType::all())
            room->minBet = room->minDeposit = room->maxDeposit = NaN;
    }

    void load(std::string_view blinds) {
        service->getTableBlinds()
            .then(unowned([this](const GameInfoService::Blinds& loaded) {
                ends.push_back(std::to_string(loaded.size()) + " blinds");
                lowestBet = RoomType::SMALL.minBet;
            }))
            .otherwise(unowned([this](const Ref<Error>& error) { ends.push_back(error->message()); }));
        server.answer(blinds);
        test.loop.settle();
    }
    static std::string limits() {
        std::string all;
        for (const RoomType* room : RoomType::all())
            all += Any(room->minBet).text() + "/" + Any(room->minDeposit).text() + "/" +
                   Any(room->maxDeposit).text() + " ";
        return all;
    }

    TestContext test;
    PlayedServer<connection::GameProvider> server{test};
    Ref<GameInfoService> service = test.injector().getOrCreate<GameInfoService>();
    std::vector<std::string> ends;
    double lowestBet = NaN;
};

TEST_F(GameInfoServiceTest, RoomsTakeTheirLimitsFromTheBlinds) {
    const struct {
        const char* blinds;
        const char* limits;
    } cases[] = {
        // The usual list, with blinds that are too low and too many at the end.
        {"10,25,50,100,200,300,400,500,600,700,800,900,1000,5000",
         "50/4000/40000 200/16000/160000 500/40000/280000 800/64000/400000 "},
        {"50,100,200,300,400,500,600,700,800,900",
         "50/4000/40000 200/16000/160000 500/40000/280000 "
         "800/64000/360000 "},
        {"50", "50/4000/20000 50/4000/20000 50/4000/20000 50/4000/20000 "},
        {"10,25", "null/null/null null/null/null null/null/null null/null/null "},
    };
    for (const auto& [blinds, expected] : cases) {
        forgetLimits();
        service = test.injector().getOrCreate<GameInfoService>();
        load("{\"tableBlindes\":[" + std::string(blinds) + "]}");
        EXPECT_EQ(limits(), expected) << blinds;
    }
}

TEST_F(GameInfoServiceTest, AsksAgainOnlyAfterAFailure) {
    load("{\"tableBlindes\":[]}"); // the first of three tries
    server.answer("{\"tableBlindes\":[]}");
    server.answer("{\"tableBlindes\":[]}");
    test.loop.settle();
    EXPECT_EQ(server.questions, 3);
    load("{\"tableBlindes\":[50,100]}");
    load("");
    EXPECT_EQ(server.questions, 4);
    EXPECT_THAT(ends, testing::ElementsAre("Fail to load.", "2 blinds", "2 blinds"));
    EXPECT_EQ(lowestBet, 50) << "the limits come before the callers' turn";
}

TEST_F(GameInfoServiceTest, ABlindBelongsToTheHighestRoomThatTakesIt) {
    EXPECT_EQ(RoomType::getTypeByMinBet(1e9), nullptr) << "no limits yet";
    load("{\"tableBlindes\":[50,100,200,300,400,500,600,700,800,900,1000]}");
    EXPECT_EQ(RoomType::getTypeByMinBet(49), nullptr);
    EXPECT_EQ(RoomType::getTypeByMinBet(199), &RoomType::SMALL);
    EXPECT_EQ(RoomType::getTypeByMinBet(200), &RoomType::MIDDLE);
    EXPECT_EQ(&RoomType::getPrevTypeByMinBet(200), &RoomType::SMALL);
    EXPECT_EQ(&RoomType::getNextTypeByMinBet(200), &RoomType::BIG);
    EXPECT_EQ(&RoomType::getPrevTypeByMinBet(50), &RoomType::SMALL);
    EXPECT_EQ(&RoomType::getNextTypeByMinBet(1e9), &RoomType::HIGH);
    EXPECT_THROW(RoomType::getPrevTypeByMinBet(49), Error);
}

// They are asked for together, and a slow line brings one after the other.
TEST_F(GameInfoServiceTest, theBlindsHaveTheTimeOfAllCatalogues) {
    service->getTableBlinds();
    test.advance(9900);
    EXPECT_EQ(server.questions, 1);
    test.advance(1000);
    EXPECT_EQ(server.questions, 2);
    load("{\"tableBlindes\":[50]}");
}

} // namespace
} // namespace poker::table
