/*
 * Sets up a table view with invented players, then covers it with cards, chips and labels. The
 * base class fills the seats and gathers a pocket, a bet and a collector for those who play;
 * FullTable then works through these lists. They run in parallel by order of players, not by seat
 * number, because a free or reserved seat adds no entry.
 */
#include "hands/TableScene.h"

#include <cmath>

namespace poker::gallery {

namespace {
// Seats count from 0, so a table for two reaches neither of these and both its seats are taken.
constexpr int FREE_SEAT = 3;
constexpr int RESERVED_SEAT = 5;
// Bets are read from the front, pots from the back: four pots take 64'000, 1e12, 750 and 2.5e9.
constexpr double BETS[] = {50'000, 999'999, 499'994, 30, 1234, 2.5e9, 750, 1e12, 64'000};
} // namespace

TableScene::TableScene(const Kind& kind) {
    setSize(StageSize::width, StageSize::height);
    const auto tables = tableLayouts();
    const auto layout = tables->determinePreferredMetaTable(kind.seats, kind.isVideo, kind.isVip);
    table_ = add(make<game::TableView>(), {.center = 0, .middle = -20});
    table_->init(*layout);
    table_->info().setName("Barcelona");
    table_->info().setBlinds(2500, 5000); // the most letters
    board_ = make<game::DistributeFromCroupierToBoardBehaviour>(table_->layers().boardCards, table_->cards());
    bank_ = make<game::PutChipsBehavior>(table_->chips(), layout->measures.croupierPoint(), layout->pots);
    for (const Ref<game::PlaceView>& seat : table_->seats())
        fillSeat(*seat, layout->getPlaceMetaByIndex(seat->index()), kind);
}

void TableScene::fillSeat(game::PlaceView& seat, const game::PlaceMeta& place, const Kind& kind) {
    seat.init(kind.cards);
    seat.initSitButton();
    const int i = seat.index();
    // Returns before anything is added to the lists: with seat 3 free, the fourth entry belongs to
    // seat 4.
    if (i == FREE_SEAT && !kind.isFull) return seat.showFree();
    if (i == RESERVED_SEAT && !kind.isFull) return seat.showReserved();
    seat.showPlayer();
    seat.avatar().setNickName(i % 2 == 0 ? "Anna" : "Константин Константинопольский");
    seat.avatar().setLevel(3 * i + 1);
    // Grows from 17 at seat 0 to about 118.6 billion at seat 8, so that short and long amounts are
    // seen side by side.
    seat.avatar().updateBalance(std::pow(17, i + 1), false);
    if (i == 0 || kind.isFull) seat.showAsDealer();
    if (i == 1) seat.avatar().showAction(0x1BA9FF, "All-in");
    if (i == 2) seat.player().showProgress(20);
    pockets_.emplace_back(&seat.pocket());
    // The bet and its collector share this stack, so both handle the same chips.
    const auto stack = make<game::StackOfChips>();
    bets_.push_back(make<game::BetBehaviour>(table_->chips(), stack, place.position, place.bet, i));
    collects_.push_back(
        make<game::CollectBehaviour>(table_->chips(), stack, table_->cards()->measures().croupierPoint()));
}

FullTable::FullTable(const Kind& kind) : TableScene(kind) {
    for (std::size_t i = 0; i < pockets_.size(); ++i) {
        std::vector<int> cards;
        for (int card = 0; card < kind.cards; ++card) {
            // 17 has no factor in common with 52, so the cards of one hand differ: the second
            // player gets 11, 28, and with four cards also 45 and 10.
            cards.push_back((static_cast<int>(i) * 11 + card * 17) % 52);
            pockets_[i]->take(-1, 0, false);
        }
        // Otherwise every second hand stays face down.
        if (i % 2 == 0 || kind.isFull) pockets_[i]->open(cards, false);
        if (i != 0) continue;
        pockets_[i]->setComboHint("Full house");
        pockets_[i]->showComboBackLight(cards);
        pockets_[i]->setComboVisible(true);
    }
    constexpr double MOST_CHIPS = 999'999;
    for (std::size_t i = 0; i < bets_.size(); ++i)
        bets_[i]->bet(kind.isFull ? MOST_CHIPS : BETS[i], false);
    const int pots = kind.seats == 2 ? 2 : 4; // one may be an uncalled bet
    for (int pot = 0; pot < pots; ++pot)
        bank_->put(pot, kind.isFull ? MOST_CHIPS : BETS[8 - pot], false);
    if (kind.seats == 2 && !kind.isFull) {
        table_->info().showWaiting("Waiting for 1 more player");
    } else {
        board_->setCards({12, 24, 36, 8, 44}, false);
    }
    table_->showCroupierSpeech("Full house");
}

} // namespace poker::gallery
