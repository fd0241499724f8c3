#include <gtest/gtest.h>

#include <sstream>

#include "support/OpenedTable.h"
#include "support/RandomGuest.h"
#include "support/TestPlayer.h"

using namespace poker;
using namespace poker::game;

namespace {

std::string listed(const std::vector<int>& cards) {
    std::string text;
    for (const int card : cards)
        text += (text.empty() ? "" : ",") + std::to_string(card);
    return text;
}

// A player and a hand as both sides see them.
std::string text(const PokerPlayerModel& player, bool isPaid) {
    std::ostringstream out;
    out << player.index() << ":" << player.globalUserId() << " status " << player.status() << " action "
        << player.action() << " bet " << player.bet() << " cards " << listed(player.cards());
    if (!isPaid) out << " balance " << player.balance();
    return out.str();
}
std::string text(const PokerPlayerContract& player, bool isPaid) {
    std::ostringstream out;
    std::string cards = player.playerCards->values;
    for (auto shown = cards.empty() ? 0u : player.playerCards->count; shown < player.playerCards->count;
         ++shown)
        cards += cards.empty() ? "-1" : ",-1";
    out << player.index << ":" << player.guid << " status " << player.status << " action " << player.action
        << " bet " << player.bet << " cards " << cards;
    if (!isPaid) out << " balance " << player.balance;
    return out.str();
}

std::string differences(const PokerGameModel& model, const server::Dealer& dealer,
                        const server::Player& viewer) {
    std::string found;
    const auto compare = [&](const std::string& shown, const std::string& truth) {
        if (shown != truth) found += "\n    " + shown + "\n is " + truth;
    };
    const auto game = dealer.game();
    const bool isPaid = game && game->currentRound == RoundTypes::SHOWDOWN && game->roundEnd;
    for (int i = 0; i < dealer.kind.seats; ++i) {
        const auto player = model.players().getPlayerByIndex(i);
        const auto contract = dealer.seat(i, &viewer);
        compare(player ? text(*player, isPaid) : "nobody",
                contract.guid.isNone() ? "nobody" : text(contract, isPaid));
        compare(std::to_string(model.places().getPlaceByIndex(i)->isBusy()),
                std::to_string(!contract.guid.isNone()));
    }
    if (!game) return found;
    const GameState& state = model.gameState();
    const auto hand = [](const auto& id, const auto& round, const auto& cards, int turn, int dealer,
                         double bet, double raise) {
        std::ostringstream out;
        out << "hand " << id << " " << round << " " << cards << " turn " << turn << " dealer " << dealer
            << " bet " << bet << " raise " << raise;
        return out.str();
    };
    compare(
        hand(state.id(), state.currentRound(), const_cast<PokerGameModel&>(model).boardCards().cards().size(),
             state.activeIndex(), state.dealerIndex(), state.biggestBet(), state.lastRaise()),
        hand(game->id, game->currentRound, dealer.table().hand->board().size(), game->activeIndex,
             game->dealerIndex, game->biggestBet, game->lastRaise));
    if (isPaid) return found; // who comes now doesn't see the pots that have been paid
    double bank = 0;
    for (const PotContract& pot : game->pots)
        bank += pot.amount;
    compare("pots " + std::to_string(model.potsModel()->potsAmount()), "pots " + std::to_string(bank));
    return found;
}

// A person plays at a table of the server, whose pushes come as the test lets them.
class Following : public testing::Test {
protected:
    void open(int tableId) {
        dealer = &tables->byId(tableId);
        table = make<OpenedTable>(test, *dealer);
        table->load(guest.player());
        tables->toTopic = [this, topic = "GameTable_" + std::to_string(tableId)](
                              const std::string& to, const std::string&, int key, const Json& body) {
            if (to == topic) onPush(key, body);
        };
        tables->toPlayer = [this](const server::Player&, const std::string& provider, int key,
                                  const Json& body) {
            if (provider == "GameProvider") onPush(key, body);
        };
        tables->look(guest.player(), *dealer);
    }
    void receive(int key, const Json& body) {
        if (key == 1) {
            const auto update = fromJson<UpdatePokerPlayerContract>(body);
            table->model->onPlayerUpdate(&update);
        } else if (key == 3) {
            const auto update = fromJson<GameContractWrapper>(body);
            table->model->onGameUpdate(&update);
        } else if (key == 4) {
            const auto update = fromJson<UpdatePokerPlayerCardContract>(body);
            table->model->onPlayerCardsUpdate(&update);
        }
    }
    void play() {
        guest.doSomething(*dealer);
        test.loop.advance(700);
    }
    std::string difference() { return differences(*table->model, *dealer, guest.player()); }

    // Nine, five and two seats, hold'em and Omaha.
    static constexpr int TABLES[] = {1, 5, 9, 100, 104, 108};

    TestPlayer test;
    server::World world;
    Ref<server::Tables> tables = make<server::Tables>(world, server::TableSettings{.seed = 5});
    server::RandomGuest guest{world, "me"};
    server::Dealer* dealer = nullptr;
    Ref<OpenedTable> table;
    std::function<void(int, const Json&)> onPush = [this](int key, const Json& body) { receive(key, body); };
};

TEST_F(Following, theOpenTableShowsWhatTheServerKnows) {
    int loadedHand = 0;
    int payments = 0;
    onPush = [&](int key, const Json& body) {
        // The winners' new balances: the open table has paid them already, but for odd chips.
        const GameState& state = table->model->gameState();
        const auto player =
            table->model->players().getPlayerByIndex(static_cast<int>(body["player"]["index"].number()));
        if (key == 1 && player && player->action() == PokerPlayerAction::SHOW && state.roundEnd() &&
            state.endDate().empty() && state.currentRound() == RoundTypes::SHOWDOWN &&
            state.id() != loadedHand && body["player"]["status"] == Json(PokerPlayerStatus::ACTIVE)) {
            EXPECT_NEAR(player->balance(), body["player"]["balance"].number(), 2);
            ++payments;
        }
        receive(key, body);
    };
    for (const int tableId : TABLES) {
        open(tableId);
        for (int step = 0; step < 1000; ++step) {
            play();
            ASSERT_EQ(difference(), "") << "table " << tableId << ", step " << step;
            if (step % 40 != 0) continue;
            table->load(guest.player());
            loadedHand = table->model->gameState().id();
            ASSERT_EQ(difference(), "") << "loaded anew at table " << tableId << ", step " << step;
        }
        dealer->leave(guest.player());
    }
    EXPECT_GT(payments, 20);
}

TEST_F(Following, lateAndDoubledPushesDoNoHarmBeyondTheHand) {
    std::vector<std::pair<int, Json>> held;
    onPush = [&](int key, const Json& body) { held.emplace_back(key, body); };
    for (const int tableId : TABLES) {
        open(tableId);
        held.clear();
        int hands = 0;
        for (int step = 0; step < 1000; ++step) {
            play();
            const bool isOver = !dealer->table().hand;
            if (!isOver && step % 5 != 0) continue;
            for (const auto& [key, body] : std::exchange(held, {})) {
                receive(key, body);
                if (step % 2) receive(key, body);
            }
            if (!isOver) continue;
            ASSERT_EQ(difference(), "") << "table " << tableId << ", step " << step;
            ++hands;
        }
        EXPECT_GT(hands, 10);
        dealer->leave(guest.player());
    }
}

} // namespace
