/*
 * Makes up statistics, achievements, collections and a year of wins for a computer player, all in
 * proportion to his experience. The generator is seeded with his face, so the same face and
 * experience give the same numbers again; only vipEnd also depends on the present time. All draws
 * come from one sequence, so adding or moving one changes whatever is drawn after it.
 */
#include "Past.h"

#include <algorithm>
#include <array>
#include <random>

#include "Progress.h"
#include "cards/Combination.h"
#include "kernel/Loop.h"

namespace poker::server {

namespace {

using cards::Category;

// How often a hand that is won is of that kind; the rarest first.
struct Share {
    int category;
    double share;
};
// The order also goes from the strongest to the weakest, and givePast takes the first kind that
// occurs as the best hand. The shares add up to 0.9145; the other wins are counted for no kind.
constexpr Share SHARES[] = {{Category::STRAIGHT_FLUSH, 0.0005}, {Category::FOUR_OF_A_KIND, 0.004},
                            {Category::FULL_HOUSE, 0.07},       {Category::FLUSH, 0.08},
                            {Category::STRAIGHT, 0.09},         {Category::THREE_OF_A_KIND, 0.1},
                            {Category::TWO_PAIR, 0.22},         {Category::ONE_PAIR, 0.3},
                            {Category::HIGH_CARD, 0.05}};

// Five cards that make it. 13 a suit; the top is the rank that counts.
std::array<int, 5> example(int category, int top, int suit) {
    // The turn picks another suit and wraps round: suit 3 with turn 1 is suit 0.
    const auto card = [suit](int rank, int turn) { return (suit + turn) % 4 * 13 + rank; };
    // Five ranks away from the top, so never equal to it and still within 0 to 12: 12 gives 7, and
    // 6 gives 11. The low rank below differs from both.
    const int other = top > 6 ? top - 5 : top + 5;
    const int low = top > 6 ? 0 : 12;
    switch (category) {
        case Category::STRAIGHT_FLUSH:
        case Category::STRAIGHT: {
            // Four ranks must fit below it, so a top of 2 becomes 4, with the ranks 4 to 0.
            const int highest = std::max(top, 4);
            // One card of another suit keeps a plain straight from being a straight flush.
            const int turn = category == Category::STRAIGHT ? 1 : 0;
            return {card(highest, turn), card(highest - 1, 0), card(highest - 2, 0), card(highest - 3, 0),
                    card(highest - 4, 0)};
        }
        case Category::FOUR_OF_A_KIND:
            return {card(top, 0), card(top, 1), card(top, 2), card(top, 3), card(other, 0)};
        case Category::FULL_HOUSE:
            return {card(top, 0), card(top, 1), card(top, 2), card(other, 0), card(other, 1)};
        case Category::FLUSH: return {card(12, 0), card(9, 0), card(7, 0), card(4, 0), card(1, 0)};
        case Category::THREE_OF_A_KIND:
            return {card(top, 0), card(top, 1), card(top, 2), card(other, 0), card(low, 1)};
        case Category::TWO_PAIR:
            return {card(top, 0), card(top, 1), card(other, 0), card(other, 1), card(low, 2)};
        case Category::ONE_PAIR:
            // The last rank must not make a second pair: a top of 4 gives 0, beside 9 and 12.
            return {card(top, 0), card(top, 1), card(other, 0), card(low, 2),
                    card(top > 6 ? 1 : (top + 1) % 5, 3)};
        default: return {card(12, 0), card(9, 1), card(7, 0), card(4, 2), card(1, 0)};
    }
}

} // namespace

void givePast(Player& player) {
    // Not the tables' generator, whose seed decides the cards.
    std::mt19937 random(static_cast<unsigned>(player.face));
    // Both ends are included: upTo(8) gives 0 to 8.
    const auto upTo = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); };
    const int experience = player.experience;
    const int hands = experience / POINTS;
    // 9 to 17 percent: 1000 hands and a draw of 4 make 130 wins.
    const int wins = hands * (9 + upTo(8)) / 100;
    player.statistics.handsPlayed = static_cast<unsigned>(hands);
    player.statistics.handsWon = static_cast<unsigned>(wins);
    player.tourneysPlayed = experience / 250;
    player.tourneysWon = player.tourneysPlayed * upTo(30) / 100;
    player.respects = experience / 150 + upTo(5);
    player.reputation = experience / 20;
    if (wins > 0) {
        // The longer he has played, the higher his stakes.
        player.statistics.biggestWin = 100.0 * (1 + experience / 100) * (20 + upTo(60));
        player.chips() += 2 * player.statistics.biggestWin;
        // Replaces the whole map, so it must come before the other achievements are added.
        player.achievements = {{"typeFirstBlood", 1}, {"typeVictoryTaste", wins}};
    }
    int best = 0;
    for (const Share& kind : SHARES) {
        // Rounded down: 200 wins give no four of a kind (0.8) but 14 full houses, which are then
        // his best.
        const int times = static_cast<int>(wins * kind.share);
        if (times > 0) player.achievements[winWith(kind.category)] = times;
        if (times > 0 && best == 0) best = kind.category;
    }
    if (best > 0)
        player.statistics.bestCards = cards::getCombination(example(best, upTo(12), upTo(3))).handCards;
    if (player.tourneysPlayed > 0) player.achievements["typeChallenger"] = player.tourneysPlayed;
    if (player.tourneysWon > 0) player.achievements["typeTriumphant"] = player.tourneysWon;
    constexpr int COLLECTIONS = 6, ITEMS = 5;
    for (int found = std::min(experience / 500, 12); found > 0; --found)
        ++player.collectionItems[1 + upTo(COLLECTIONS - 1)][1 + upTo(ITEMS - 1)];
    constexpr double DAY = 24 * 3600'000;
    if (player.face % 7 == 0) player.vipEnd = Loop::current().wallTime() + (1 + upTo(29)) * DAY;
    player.hasPage = player.face % 4 != 0;
    // Multiplies by 1 to 10: 20 respects stay 20 with a draw of 90 and become 200 with 0.
    player.respects = player.respects * 100 / (10 + upTo(90)); // a few are known to everybody
    // The days of his last year on which he has won or was given something, the latest first.
    int respects = player.respects / 2;
    // The gaps widen with the distance: after day 100 comes one of the days 151 to 156. The 1
    // makes sure that it moves on from day 0.
    for (int daysAgo = upTo(2); daysAgo < 365; daysAgo += 1 + upTo(5) + daysAgo / 2) {
        player.chipsWon.add(player.statistics.biggestWin * (5 + upTo(95)) / 100, daysAgo);
        // At most 4 percent of what is left, so the days together never exceed the half set aside.
        const int given = respects * upTo(4) / 100;
        player.respectsReceived.add(given, daysAgo);
        respects -= given;
    }
}

} // namespace poker::server
