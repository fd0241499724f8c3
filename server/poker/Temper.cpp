#include "Temper.h"

#include <algorithm>

namespace poker::server {

namespace {

double between(double low, double high, std::mt19937_64& random) {
    return std::uniform_real_distribution(low, high)(random);
}

} // namespace

Temper Temper::random(std::mt19937_64& random) {
    return {.caution = between(0, 0.12, random),
            .aggression = between(0.25, 0.9, random),
            .bluff = between(0, 0.12, random),
            .slowness = between(0.6, 1.5, random)};
}

double winChance(const Hand& hand, int seat, int rivals, std::mt19937_64& random) {
    constexpr int TRIES = 120;
    constexpr std::size_t BOARD = 5;
    const bool isOmaha = hand.stakes().isOmaha;
    const auto pocket = static_cast<std::size_t>(hand.stakes().pocketCards());
    const std::span<const int> own = hand.cardsOf(seat);
    const std::vector<int>& open = hand.board();

    std::vector<int> unseen;
    for (int card = 0; card < 52; ++card) {
        const auto isSeen = [card](std::span<const int> cards) {
            return std::find(cards.begin(), cards.end(), card) != cards.end();
        };
        if (!isSeen(own) && !isSeen(open)) unseen.push_back(card);
    }
    const auto rank = [&](std::span<const int> cards, std::span<const int> board) {
        return isOmaha ? cards::rankOmaha(cards, board)
                       : cards::rankHand(cards::CardSet(cards) | cards::CardSet(board));
    };
    double wins = 0;
    for (int i = 0; i < TRIES; ++i) {
        const std::size_t needed = BOARD - open.size() + pocket * static_cast<std::size_t>(rivals);
        for (std::size_t card = 0; card < needed; ++card)
            std::swap(unseen[card], unseen[card + random() % (unseen.size() - card)]);
        std::vector<int> board(open);
        board.insert(board.end(), unseen.begin(), unseen.begin() + static_cast<int>(BOARD - open.size()));
        const cards::HandRank mine = rank(own, board);
        cards::HandRank best;
        for (std::size_t rival = 0; rival < static_cast<std::size_t>(rivals); ++rival)
            best = std::max(
                best, rank(std::span(unseen).subspan(BOARD - open.size() + rival * pocket, pocket), board));
        wins += mine > best ? 1 : mine == best ? 0.5 : 0;
    }
    return wins / TRIES;
}

Chips decide(const Hand& hand, const Temper& temper, std::mt19937_64& random) {
    const auto [call, raise] = hand.choice();
    const auto happens = [&](double chance) { return between(0, 1, random) < chance; };

    // Players who have put chips in by choice have good cards; the others count little.
    int rivals = 0;
    for (int i = 0; i < MOST_SEATS; ++i) {
        const Hand::Place& place = hand.place(i);
        if (i != hand.turn() && place.isIn() && place.action != Action::WAITING &&
            place.action != Action::CHECK)
            ++rivals;
    }
    const double chance = winChance(hand, hand.turn(), std::clamp(rivals, 1, 3), random);
    const double fair = 1.0 / (std::clamp(rivals, 1, 3) + 1);
    const double odds = static_cast<double>(call) / static_cast<double>(hand.bank() + call);

    const Chips bigBlind = hand.stakes().bigBlind();
    const double size = hand.round() == Round::PRE_FLOP ? between(0.8, 1.6, random) : between(0.4, 1, random);
    const Chips wish =
        call + std::max(raise - call,
                        static_cast<Chips>(size * static_cast<double>(hand.bank())) / bigBlind * bigBlind);
    // The more there is at stake, the better the cards must be.
    const double stake = static_cast<double>(wish) / static_cast<double>(hand.stackOf(hand.turn()));
    const double good = fair + 0.1 + temper.caution + 0.25 * std::min(stake, 1.0);
    if (raise > 0 && (chance > good ? happens(temper.aggression) : call == 0 && happens(temper.bluff)))
        return wish;
    if (call == 0) return 0;
    // A player who bets has better than random cards. With few players one can't wait for good ones.
    const double few = 0.25 / hand.playersLeft();
    return chance > 0.9 * fair + 0.4 * odds + temper.caution - few ? call : -1;
}

} // namespace poker::server
