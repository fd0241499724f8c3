#include <gmock/gmock.h>

#include "support/TestLoop.h"
#include "tables/Tables.h"

namespace poker::server {
namespace {

using game::GameContract;
using game::PokerPlayerContract;

// Follows a table by its pushes alone, as the client does.
class Follower {
public:
    Follower(Tables& tables, int tableId) : dealer(tables.byId(tableId)) {
        for (int i = 0; i < dealer.kind.seats; ++i)
            seats.push_back(dealer.seat(i));
        topic_ = "GameTable_" + std::to_string(tableId);
        tables.toTopic = [this](const std::string& topic, const std::string&, int key, const Json& body) {
            if (topic != topic_) return;
            if (key == 1) onSeat(*fromJson<game::UpdatePokerPlayerContract>(body).player);
            if (key == 3) onGame(*fromJson<game::GameContractWrapper>(body).game);
        };
    }

    void onSeat(const PokerPlayerContract& seat) {
        EXPECT_EQ(seat.playerCards->values.empty(), seat.action != static_cast<unsigned>(Action::SHOW))
            << "only shown cards are for everybody";
        seats[seat.index] = seat;
    }

    void onGame(const GameContract& update) {
        updates.push_back(update);
        times.push_back(Loop::current().time());
        for (PokerPlayerContract& seat : seats) {
            if (static_cast<int>(seat.index) == update.activeIndex) seat.action = 7;
            if (update.endDate.empty()) continue;
            seat.action = 7;
            seat.bet = 0;
            seat.playerCards->count = 0;
            seat.playerCards->values = "";
        }
    }

    // What differs from the server; nothing, as long as the server tells of every change.
    std::string difference() const {
        for (const PokerPlayerContract& seat : seats) {
            const std::string truth = toJson(dealer.seat(static_cast<int>(seat.index)));
            if (toJson(seat) != truth) return toJson(seat) + " is " + truth;
        }
        return "";
    }

    Dealer& dealer;
    std::vector<PokerPlayerContract> seats;
    std::vector<GameContract> updates;
    std::vector<double> times;

private:
    std::string topic_;
};

class DealerTest : public testing::Test {
protected:
    Player& person(const std::string& name) {
        Player& player = world.playerBySocialId("LOCAL", name);
        player.globalUserId = name;
        player.sessionId = name;
        player.chips() = 1e9;
        return player;
    }

    TestLoop loop;
    World world;
};

TEST_F(DealerTest, WhoFollowsTheUpdatesKnowsTheTable) {
    const auto tables = make<Tables>(world, TableSettings{.seed = 5});
    std::mt19937 random(1);
    const auto chance = [&](unsigned oneIn) { return random() % oneIn == 0; };
    // Nine, five and two seats, fast and with cameras, hold'em and Omaha.
    for (const int tableId : {1, 5, 9, 100, 104, 108}) {
        Follower follower(*tables, tableId);
        Dealer& dealer = follower.dealer;
        Player& anna = person("anna" + std::to_string(tableId));
        tables->look(anna, dealer);
        for (int step = 0; step < 2000; ++step) {
            const int seat = dealer.seatOf(anna);
            const bool isOnTurn = dealer.table().hand && seat >= 0 && dealer.table().hand->turn() == seat;
            if (seat < 0) {
                const int free = dealer.table().freeSeat();
                const bool isIn = dealer.table().hand && free < 0;
                if (!isIn && free >= 0 && chance(4)) {
                    try {
                        dealer.reserve(free, anna);
                    } catch (const Error&) { // the old seat is still played for
                    }
                }
            } else if (dealer.table().seat(seat).isReserved) {
                dealer.sitDown(anna, dealer.table().smallestBuyIn());
            } else if (isOnTurn && chance(3)) {
                if (dealer.table().hand->round() == Round::SHOWDOWN) {
                    dealer.showCards(anna, chance(2));
                } else {
                    dealer.act(anna, chance(3)    ? -1
                                     : chance(20) ? 1'000'000'000
                                                  : dealer.table().hand->choice().call);
                }
            } else if (chance(200)) {
                dealer.leave(anna);
            } else if (chance(50)) {
                dealer.setAway(anna, !dealer.table().seat(seat).isAway);
            }
            ASSERT_EQ(follower.difference(), "") << "table " << tableId << ", step " << step;
            loop.advance(700);
            ASSERT_EQ(follower.difference(), "") << "table " << tableId << ", step " << step;
        }
        int hands = 0;
        for (std::size_t i = 0; i < follower.updates.size(); ++i) {
            const GameContract& update = follower.updates[i];
            hands += !update.endDate.empty();
            if (i == 0 || update.currentRound != "SHOWDOWN" || !update.roundEnd) continue;
            const GameContract& last = follower.updates[i - 1];
            const double wait = follower.times[i] - follower.times[i - 1];
            if (last.currentRound != "SHOWDOWN") {
                EXPECT_GE(wait, 500 + 500 * static_cast<double>(update.pots.size()))
                    << "the pots are not on the table";
            }
        }
        EXPECT_GT(hands, 20);
        EXPECT_THAT(loop.uncaught, testing::IsEmpty());
    }
}

} // namespace
} // namespace poker::server
