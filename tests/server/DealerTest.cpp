#include <gmock/gmock.h>

#include <cmath>

#include "support/RandomGuest.h"
#include "support/TestLoop.h"

namespace poker::server {
namespace {

class DealerTest : public testing::Test {
protected:
    TestLoop loop;
    World world;
    Ref<Tables> tables = make<Tables>(world, TableSettings{.seed = 5});
    RandomGuest guest{world, "anna"};
};

// What everybody at the table hears, and when.
TEST_F(DealerTest, KeepsSecretsAndGivesTheClientTimeToPay) {
    std::string topic;
    table::GameContract last;
    double lastTime = 0;
    int payments = 0;
    tables->toTopic = unowned([&](const std::string& to, const std::string&, int key, const Json& body) {
        if (to != topic) return;
        if (key == 1) {
            const auto player = *fromJson<table::UpdatePokerPlayerContract>(body).player;
            EXPECT_EQ(player.playerCards->values.empty(),
                      player.action != static_cast<unsigned>(Action::SHOW));
        }
        if (key != 3) return;
        const auto game = *fromJson<table::GameContractWrapper>(body).game;
        const double wait = std::round(loop.loop.time() - lastTime);
        if (game.currentRound == "SHOWDOWN" && last.currentRound != "SHOWDOWN") {
            EXPECT_GE(wait, 500 + 500 * static_cast<double>(game.pots.size()))
                << "not all pots are on the table";
        }
        if (game.currentRound == "SHOWDOWN" && !game.roundEnd) {
            for (std::size_t i = 0; i < game.pots.size(); ++i)
                EXPECT_EQ(game.pots[i].playerIndexes, last.pots[i].playerIndexes)
                    << "the winners are told too early";
        }
        if (!game.endDate.empty()) {
            EXPECT_GE(wait, 1000 * (2 + game.pots.back().currentPlace)) << "not everybody is paid";
            ++payments;
        }
        last = game;
        lastTime = loop.loop.time();
    });
    // Nine, five and two seats, hold'em and Omaha.
    for (const int tableId : {1, 5, 9, 100, 104, 108}) {
        topic = "GameTable_" + std::to_string(tableId);
        last = {};
        for (int step = 0; step < 1000; ++step) {
            guest.doSomething(tables->byId(tableId));
            loop.advance(700);
        }
        tables->byId(tableId).leave(guest.player());
    }
    EXPECT_GT(payments, 50);
    EXPECT_THAT(loop.uncaught, testing::IsEmpty());
}

TEST_F(DealerTest, PlaysAsFastAsATestWants) {
    tables = make<Tables>(world, TableSettings{.seed = 5, .pace = 0});
    int hands = 0;
    tables->toTopic = unowned([&](const std::string& to, const std::string&, int key, const Json& body) {
        hands += to == "GameTable_1" && key == 3 && !body["game"]["endDate"].text().empty();
    });
    tables->look(guest.player(), tables->byId(1));
    for (int step = 0; step < 1000; ++step)
        loop.settle();
    EXPECT_GT(hands, 10);
    EXPECT_LT(hands, 1000) << "others have their turns in between";
}

TEST_F(DealerTest, WhoVanishesLosesTheTurnAndThenTheSeat) {
    Dealer& dealer = tables->byId(1);
    Player& anna = guest.player();
    const double chips = anna.chips();
    dealer.reserve(dealer.table().freeSeat(), anna);
    loop.advance(19'000);
    EXPECT_GE(dealer.seatOf(anna), 0);
    loop.advance(2000);
    EXPECT_EQ(dealer.seatOf(anna), -1) << "reserved for ever";

    const int seat = dealer.table().freeSeat();
    dealer.reserve(seat, anna);
    dealer.sitDown(anna, 4000);
    const auto isAway = [&] { return dealer.seat(seat).status == 1; };
    for (int seconds = 0; seconds < 200 && !isAway(); ++seconds)
        loop.advance(1000);
    EXPECT_TRUE(isAway());
    dealer.setAway(anna, false);
    EXPECT_FALSE(isAway());
    loop.advance(600'000);
    EXPECT_EQ(dealer.seatOf(anna), -1);
    EXPECT_GT(anna.chips(), chips - 4000) << "what was left comes home";
}

TEST_F(DealerTest, WhoGetsUpAllInIsFreeOnceTheHandIsOver) {
    Dealer& dealer = tables->byId(1);
    tables->look(guest.player(), dealer);
    const auto allIn = [&] {
        for (int i = 0; dealer.table().hand && i < dealer.kind.seats; ++i) {
            if (dealer.table().hand->place(i).isIn() && dealer.table().seat(i).stack == 0) return i;
        }
        return -1;
    };
    for (int seconds = 0; seconds < 10'000 && allIn() < 0; ++seconds)
        loop.advance(1000);
    ASSERT_GE(allIn(), 0);
    Player& computer = *dealer.table().seat(allIn()).player;
    dealer.leave(computer);
    EXPECT_EQ(dealer.seatOf(computer), -1);
    EXPECT_FALSE(tables->isFree(computer));
    while (dealer.table().hand)
        loop.advance(1000);
    EXPECT_TRUE(tables->isFree(computer));
}

TEST_F(DealerTest, NoTwoPeopleHaveOneName) {
    std::set<std::string> names;
    for (const auto& [id, player] : world.players)
        EXPECT_TRUE(names.insert(player->nickName()).second) << player->nickName();
    EXPECT_GT(names.size(), 500U);
}

} // namespace
} // namespace poker::server
