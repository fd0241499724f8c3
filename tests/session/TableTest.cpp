#include <map>
#include <sstream>

#include "player/user/UserProfileModel.h"
#include "support/TestTable.h"
#include "support/TestTableViews.h"

using namespace poker;

namespace {

// What there is to know of a table, by one side.
struct TableView {
    struct Seat {
        std::string player;
        int status;
        double balance;
        int action;
        double bet;
        std::vector<int> cards; // none: not dealt in
    };
    struct Pot {
        double amount;
        int place;
        std::vector<int> seats;
    };
    double chips = 0; // the player's own, not at the table
    bool hasHand = false;
    bool isShowdown = false;
    bool isRoundOver = false; // the bets are on their way to the pots
    int turn = -1;
    int dealer = -1;
    double biggestBet = 0;
    double lastRaise = 0;
    std::vector<int> board;
    std::vector<Pot> pots;
    std::map<int, Seat> seats;

    bool isPaying() const { return isShowdown && turn < 0; }
    // The winners have their chips before the server says so.
    std::string text() const {
        std::ostringstream out;
        out.precision(15);
        out << "chips " << chips << "\n";
        if (hasHand) {
            out << "turn " << turn << " dealer " << dealer << " bet " << biggestBet << " raise " << lastRaise
                << " board" << list(board) << "\n";
        }
        for (const Pot& pot : isRoundOver && !isShowdown ? std::vector<Pot>() : pots) {
            out << "pot " << pot.amount;
            if (isPaying()) out << " place " << pot.place;
            out << " of" << list(pot.seats);
            out << "\n";
        }
        for (const auto& [index, seat] : seats) {
            out << "seat " << index << " " << seat.player << " status " << seat.status;
            if (!isPaying() || !isWinner(index)) out << " balance " << seat.balance;
            if (!seat.cards.empty())
                out << " action " << seat.action << " bet " << seat.bet << " cards" << list(seat.cards);
            out << "\n";
        }
        return out.str();
    }

private:
    bool isWinner(int seat) const {
        return std::any_of(pots.begin(), pots.end(), [seat](const Pot& pot) {
            return std::find(pot.seats.begin(), pot.seats.end(), seat) != pot.seats.end();
        });
    }
    static std::string list(const std::vector<int>& numbers) {
        std::string text;
        for (const int number : numbers)
            text += " " + std::to_string(number);
        return text;
    }
};

// Time passes from one thing that happens to the next, and stands still until everybody has heard of it.
class TableTest : public TestTable {
protected:
    void SetUp() override {
        TestTable::SetUp();
        session.bus().listen(foundation::ApplicationEvent::CREATE_GAME,
                             unowned([this](const Ref<game::PokerGameModel>& game) {
                                 views = make<TestTableViews>(game, answers);
                             }));
    }
    void passTime() {
        const double next = session.loop.loop.timeToNextTimer();
        session.advance(std::max(next, 0.0));
        if (isNews) listen();
    }

    // What a person does who plays without much thought. False when there is nothing to do.
    bool play() {
        const auto actions = session.get<game::PlayerActionService>();
        const int tableId = dealer->kind.id;
        const auto player = table->mePokerPlayer();
        if (!player) {
            return takeSeat();
        } else if (player->isActive()) {
            const game::GameState& hand = table->gameState();
            if (hand.currentRound() == game::RoundTypes::SHOWDOWN) {
                actions->showCards(oneIn(2));
                return true;
            }
            const double call = hand.biggestBet() - player->bet();
            const double amount = oneIn(5)    ? game::PlayerActionService::FOLD
                                  : oneIn(15) ? player->balance()
                                  : oneIn(4)  ? call + hand.lastRaise() * 2
                                              : call;
            actions->doPlayerAction(tableId, amount, {}, 5);
        } else if (player->balance() == 0 && !dealer->table().hand) {
            actions->increasePlayerBalance(tableId, static_cast<double>(dealer->kind.buyIn), {});
        } else if (oneIn(400)) {
            actions->freePlayer(tableId);
        } else {
            return false;
        }
        return true;
    }

    TableView serverView() const {
        const server::Table& all = dealer->table();
        TableView view{.chips = me->chips()};
        if (const auto& hand = all.hand) {
            view.hasHand = true;
            view.isShowdown = hand->round() == server::Round::SHOWDOWN;
            view.isRoundOver = dealer->game()->roundEnd;
            view.turn = hand->turn();
            view.dealer = hand->dealer();
            view.biggestBet = static_cast<double>(hand->biggestBet());
            view.lastRaise = static_cast<double>(hand->lastRaise());
            view.board = hand->board();
            for (const server::Pot& pot : hand->pots()) {
                view.pots.push_back({static_cast<double>(pot.amount), pot.place, {}});
                for (int i = 0; i < all.seatCount(); ++i) {
                    if ((view.isPaying() ? pot.winners : pot.seats)[static_cast<std::size_t>(i)])
                        view.pots.back().seats.push_back(i);
                }
            }
        }
        for (int i = 0; i < all.seatCount(); ++i) {
            const server::Seat& seat = all.seat(i);
            if (seat.isFree()) continue;
            TableView::Seat& seen = view.seats[i];
            const bool isDealtIn = all.hand && all.hand->place(i).isDealtIn;
            seen.player = seat.player->globalUserId;
            seen.status = seat.isReserved ? 2 : seat.isAway || seat.isLeaving ? 1 : isDealtIn ? 4 : 0;
            seen.balance = static_cast<double>(seat.stack);
            if (!isDealtIn) continue;
            const server::Hand::Place& place = all.hand->place(i);
            seen.action = static_cast<int>(place.action);
            seen.bet = static_cast<double>(place.bet);
            const auto cards = all.hand->cardsOf(i);
            const bool isOpen = place.action == server::Action::SHOW || seat.player == me;
            seen.cards = isOpen ? std::vector(cards.begin(), cards.end()) : std::vector(cards.size(), -1);
        }
        return view;
    }
    TableView clientView() const {
        game::PokerGameModel& all = *table;
        const game::GameState& hand = all.gameState();
        TableView view{.chips = user->getCurrencyAmountById(0)};
        view.hasHand = !hand.startDate().empty() && hand.endDate().empty();
        if (view.hasHand) {
            view.isShowdown = hand.currentRound() == game::RoundTypes::SHOWDOWN;
            view.isRoundOver = hand.roundEnd();
            view.turn = hand.activeIndex();
            view.biggestBet = hand.biggestBet();
            view.lastRaise = hand.lastRaise();
            view.board = all.boardCards().cards();
            for (const auto& pot : all.potsModel()->pots())
                view.pots.push_back({pot->amount, pot->currentPlace, pot->playerIndexes()});
        }
        for (int i = 0; i < all.places().placesCount(); ++i) {
            const auto place = all.places().getPlaceByIndex(i);
            if (place->isDealer()) view.dealer = i;
            const auto player = place->pokerPlayerModel();
            EXPECT_EQ(player, all.players().getPlayerByIndex(i));
            if (!player) continue;
            view.seats[i] = {player->globalUserId(), player->status(), player->balance(),
                             player->action(),       player->bet(),    player->cards()};
        }
        return view;
    }

    // Plays so many hands, and compares after each thing that happens, or only when a hand is over.
    void playHands(int count, bool comparesAlways) {
        int played = 0;
        for (bool wasPlaying = false; played < count;) {
            if (play()) listen();
            passTime();
            const bool isPlaying = dealer->table().hand.has_value();
            const bool isOver = wasPlaying && !isPlaying;
            wasPlaying = isPlaying;
            played += isOver;
            if (isOver) {
                say();
                listen();
            }
            if (comparesAlways || isOver) {
                ASSERT_EQ(clientView().text(), serverView().text())
                    << "after " << played << " hands at table " << dealer->kind.id;
            }
        }
        listen();
        // Asked for at each hand's end; two that come close together share an answer.
        EXPECT_NEAR(user->profile().gamesPlayed, me->statistics.handsPlayed, 1);
        if (user->profile().gamesPlayed == me->statistics.handsPlayed) {
            EXPECT_EQ(user->profile().maxWin, me->statistics.biggestWin);
        }
        EXPECT_EQ(session.loop.uncaught, std::vector<std::string>());
    }

    Ref<TestTableViews> views;
    TestTableViews::Answers answers = TestTableViews::Answers::AT_ONCE;
};

// Nine, five and two seats, hold'em and Omaha.
constexpr int TABLES[] = {1, 5, 104, 108};

TEST_F(TableTest, theModelIsWhatTheServerKnows) {
    for (const int tableId : TABLES) {
        open(tableId);
        ASSERT_NO_FATAL_FAILURE(playHands(60, true));
    }
}

TEST_F(TableTest, lateAndRepeatedPushesAreMadeUpForByTheEndOfTheHand) {
    using Answers = TestTableViews::Answers;
    constexpr Answers MANNERS[] = {Answers::IN_TIME, Answers::LATE, Answers::TWICE, Answers::NEVER};
    isHolding = isRepeating = true;
    for (int i = 0; i < 4; ++i) {
        answers = MANNERS[i];
        open(TABLES[i]);
        ASSERT_NO_FATAL_FAILURE(playHands(40, false));
    }
}

TEST_F(TableTest, aTableOpenedAnewMakesUpForLostPushes) {
    open(1);
    int compared = 0;
    for (int round = 0; round < 60; ++round) {
        isLosing = true;
        for (int i = static_cast<int>(random() % 30); i > 0; --i) {
            play();
            passTime();
        }
        isLosing = false;
        open(oneIn(2) ? dealer->kind.id : TABLES[random() % 4]);
        for (int i = 0; i < 12; ++i, passTime()) {
            if (serverView().isPaying()) continue; // what is paid already isn't shown
            ASSERT_EQ(clientView().text(), serverView().text()) << "round " << round << ", " << i;
            ++compared;
        }
    }
    EXPECT_GT(compared, 300);
}

} // namespace
