#include <gmock/gmock.h>

#include "poker/Hand.h"

namespace poker::server {
namespace {

// The dealer has seat 0.
class HandTest : public testing::Test {
protected:
    void deal(const std::vector<Chips>& stacks, const Stakes& stakes, std::uint64_t seed = 1) {
        seats.clear();
        for (const Chips stack : stacks)
            seats.push_back({.player = make<Player>(), .stack = stack});
        deck.emplace(seed);
        hand.emplace(seats, stakes, stacks.size() == 2 ? 0 : 1, *deck);
    }
    // Everybody checks from now on.
    void checkDown() {
        while (hand->round() != Round::SHOWDOWN) {
            while (hand->turn() >= 0)
                hand->act(0);
            hand->endRound();
            hand->startRound();
        }
    }

    std::vector<Seat> seats;
    std::optional<Deck> deck;
    std::optional<Hand> hand;
};

// "1:30" put in 30 chips, "1:fold" folded.
TEST_F(HandTest, Betting) {
    constexpr Chips FOLD = -1, ALL = 1'000'000;
    struct Case {
        const char* name;
        std::vector<Chips> stacks;
        std::vector<Chips> wishes;
        const char* actions;
        const char* pots; // amount and seats
        const char* refund = "";
    };
    const Case cases[] = {
        {"two: the dealer has the small blind and acts first", {500, 500}, {10, 0}, "0:10 1:0", "40(0,1)"},
        {"three: the dealer acts first", {500, 500, 500}, {20, 10, 0}, "0:20 1:10 2:0", "60(0,1,2)"},
        {"the big blind may raise", {500, 500}, {10, 40, FOLD}, "0:10 1:40 0:fold", "40(1)", "1:40"},
        {"everybody folds", {500, 500, 500}, {FOLD, FOLD}, "0:fold 1:fold", "20(2)", "2:10"},
        {"half a raise becomes a whole one",
         {500, 500, 500},
         {30, FOLD, FOLD},
         "0:40 1:fold 2:fold",
         "50(0)",
         "0:20"},
        {"less than half becomes a call", {500, 500, 500}, {29, FOLD, 0}, "0:20 1:fold 2:0", "50(0,2)"},
        {"a raise is at least as high as the last",
         {500, 500, 500},
         {100, 150, FOLD, 0},
         "0:100 1:170 2:fold 0:fold",
         "220(1)",
         "1:80"},
        {"nothing against a bet folds", {500, 500, 500}, {0, FOLD}, "0:fold 1:fold", "20(2)", "2:10"},
        {"more than there is puts all in", {500, 500}, {ALL, ALL}, "0:490 1:480", "1000(0,1)"},
        {"an all-in below a raise lets nobody raise again",
         {500, 500, 150, 500},
         {100, 100, FOLD, ALL, 300, 300},
         "3:100 0:100 1:fold 2:130 3:50 0:50",
         "460(0,2,3)"},
        {"but those who have not acted",
         {500, 500, 500, 150},
         {ALL, 150, 390, FOLD, FOLD},
         "3:150 0:150 1:390 2:fold 0:fold",
         "470(1,3)",
         "1:250"},
        {"side pots",
         {100, 200, 500, 500},
         {ALL, ALL, ALL, ALL},
         "3:500 0:100 1:190 2:480",
         "400(0,1,2,3) 300(1,2,3) 600(2,3)"},
        {"an uncalled bet is in no pot",
         {500, 60, 300},
         {ALL, ALL, ALL},
         "0:500 1:50 2:280",
         "180(0,1,2) 480(0,2)",
         "0:200"},
        {"a short big blind is called whole", {500, 500, 5}, {20, 10}, "0:20 1:10", "15(0,1,2) 30(0,1)"},
        {"nobody acts against a blind that is all-in", {500, 5}, {}, "", "10(0,1)", "0:5"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        deal(test.stacks, {.smallBlind = 10});
        std::string actions;
        for (const Chips wish : test.wishes) {
            const int seat = hand->turn();
            ASSERT_GE(seat, 0) << actions;
            const Chips before = seats[seat].stack;
            hand->act(wish);
            const bool isFold = hand->place(seat).action == Action::FOLD;
            actions += (actions.empty() ? "" : " ") + std::to_string(seat) + ":" +
                       (isFold ? "fold" : std::to_string(before - seats[seat].stack));
        }
        EXPECT_EQ(actions, test.actions);
        EXPECT_EQ(hand->turn(), -1);
        const Refund refund = hand->endRound();
        EXPECT_EQ(refund.seat < 0 ? "" : std::to_string(refund.seat) + ":" + std::to_string(refund.amount),
                  test.refund);
        std::string pots;
        for (const Pot& pot : hand->pots()) {
            pots += (pots.empty() ? "" : " ") + std::to_string(pot.amount) + "(";
            for (int i = 0; i < MOST_SEATS; ++i) {
                if (pot.seats[i]) pots += (pots.back() == '(' ? "" : ",") + std::to_string(i);
            }
            pots += ")";
        }
        EXPECT_EQ(pots, test.pots);
    }
}

// The best of all five cards that the rules let a player choose.
cards::HandRank bestOf(const Hand& hand, int seat) {
    const bool isOmaha = hand.stakes().isOmaha;
    std::vector<int> all(hand.board());
    all.insert(all.end(), hand.cardsOf(seat).begin(), hand.cardsOf(seat).end());
    cards::HandRank best;
    for (unsigned choice = 0; choice < 1u << all.size(); ++choice) {
        if (std::popcount(choice) != 5 || (isOmaha && std::popcount(choice >> 5) != 2)) continue;
        cards::CardSet five;
        for (std::size_t i = 0; i < all.size(); ++i) {
            if (choice >> i & 1) five.add(all[i]);
        }
        best = std::max(best, cards::rankHand(five));
    }
    return best;
}

TEST_F(HandTest, TheBestHandWinsAndTheFirstAfterTheDealerTheOddChip) {
    int splits = 0;
    for (const bool isOmaha : {false, true}) {
        for (std::uint64_t seed = 0; seed < 200; ++seed) {
            deal({100, 100, 100}, {isOmaha, 5}, seed);
            hand->act(10);
            hand->act(-1);
            checkDown();
            ASSERT_EQ(hand->pots().size(), 1u);
            ASSERT_EQ(hand->pots()[0].amount, 25);
            const auto dealer = bestOf(*hand, 0);
            const auto bigBlind = bestOf(*hand, 2);
            hand->pay();
            splits += dealer == bigBlind;
            EXPECT_EQ(seats[0].stack, 90 + (dealer > bigBlind ? 25 : dealer == bigBlind ? 12 : 0)) << seed;
            EXPECT_EQ(seats[2].stack, 90 + (dealer < bigBlind ? 25 : dealer == bigBlind ? 13 : 0)) << seed;
        }
    }
    EXPECT_GT(splits, 0);
}

TEST_F(HandTest, WhoHasLessThanABigBlindToBetIsRaisedToIt) {
    deal({500, 500, 28}, {.smallBlind = 10});
    for (const Chips call : {20, 10, 0})
        hand->act(call);
    hand->endRound();
    hand->startRound();
    hand->act(0);
    hand->act(8);
    EXPECT_EQ(hand->lastRaise(), 8);
    EXPECT_EQ(hand->choice().raise, 20);
    hand->act(20);
    EXPECT_EQ(hand->lastRaise(), 20);
    EXPECT_EQ(hand->choice().raise, 40);
}

// Seat 1 is the first, and plays for the main pot only.
TEST_F(HandTest, WhoIsBeatenByOpenCardsMayMuck) {
    int mucked = 0;
    for (std::uint64_t seed = 0; seed < 50; ++seed) {
        deal({100, 30, 100}, {.smallBlind = 5}, seed);
        while (hand->turn() >= 0)
            hand->act(100);
        checkDown();
        for (const int seat : {1, 2, 0}) {
            ASSERT_EQ(hand->turn(), seat);
            hand->show(false);
        }
        EXPECT_EQ(hand->place(1).action, Action::SHOW);
        EXPECT_EQ(hand->place(2).action, Action::SHOW) << "nobody has beaten him in the side pot yet";
        const bool isBeaten = hand->place(0).rank < hand->place(2).rank;
        EXPECT_EQ(hand->place(0).action, isBeaten ? Action::MUCK : Action::SHOW);
        mucked += isBeaten;
    }
    EXPECT_GT(mucked, 0);

    deal({100, 100}, {.smallBlind = 5});
    hand->act(-1);
    checkDown();
    hand->show(false);
    EXPECT_EQ(hand->place(1).action, Action::MUCK) << "who wins without a fight keeps the secret";
}

} // namespace
} // namespace poker::server
