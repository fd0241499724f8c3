/*
 * Offers pages with still cards and tables, and two that move by themselves. deck() lays out
 * single cards, and each full table is made from a Kind. Playing and Betting are scenes cut into
 * steps: a step changes the board, the pot, the pockets or the bets and asks the Animator to call
 * the next one after a delay. The last step calls the first again, so the first has to clear what
 * the round before left.
 */
#include "Pages.h"
#include "display/Animator.h"
#include "hands/TableScene.h"

namespace poker::gallery {

using game::Card;
using game::CardPool;

namespace {

// All cards of a deck, then the looks that a hand gives them.
Ref<DisplayObject> deck(GpuStage& stage) {
    stage.setColor(0x1D6B4A);
    const Ref<CardPool> pool =
        make<CardPool>(tableLayouts()->determinePreferredMetaTable(9, false, false)->measures);
    const auto all = make<DisplayContainer>();
    // Returns the card, so that a look can be set once it has been placed and opened.
    const auto put = [&](const Ref<Card>& card, double x, double y) {
        card->moveTo(x, y);
        card->open(false);
        all->addChild(card);
        return card;
    };
    // Four rows of thirteen: card 14 is in column 1 of row 1, at 73, 128.
    for (int value = 0; value < 52; ++value)
        put(pool->createBoardCard(value), 32 + 41 * (value % 13), 66 + 62 * (value / 13));
    // Each step moves to the next group of thirteen, which gives 0, 14, 28, 42, 4 and so on, at
    // most 50.
    for (int value = 0; value < 13; ++value)
        put(pool->createPlayerHandOpenCard(value + 13 * (value % 4)), 26 + 29 * value, 298);
    // All four numbers leave 11 when divided by 13, so the looks are compared on cards from one
    // column of the deck above.
    put(pool->createBoardCard(50), 440, 316)->setFold(true);
    put(pool->createBoardCard(37), 485, 316)->setCombo(true);
    put(pool->createBoardCard(24), 530, 316)->setRewardCombo(true);
    put(pool->createBoardCard(11), 575, 316)->setRewardNoCombo(true);
    // The cast is unchecked and relies on put() having added all children so far, as Cards. The
    // two face-down ones join later.
    for (std::size_t i = 0; i < all->numChildren(); ++i)
        static_cast<Card*>(all->childAt(i))->setComboVisible(true);
    // These two bypass put(), which would open them.
    const Ref<Card> back = pool->createBoardCard(-1);
    back->moveTo(620, 316);
    all->addChild(back);
    const Ref<Card> dealt = pool->createPlayerHandCard(-1);
    dealt->moveTo(655, 316);
    all->addChild(dealt);
    return all;
}

// Cards are dealt, opened, folded and compared. And again.
class Playing final : public TableScene {
public:
    Playing() : TableScene(Kind()) { deal(); }

private:
    // Each step ends with one call of this, so a single step is waiting at a time.
    void after(double seconds, void (Playing::*step)()) {
        Animator::current().delayedCall(seconds, bind(this, step));
    }
    void deal() {
        board_->clear();
        bank_->clear();
        // A pocket's second card follows its first by 0.4, and the next pocket starts 0.1 later.
        // With nine pockets the last card would start at 1.2, before the bets at 1.7.
        double delay = 0;
        for (const auto& pocket : pockets_) {
            pocket->clear();
            pocket->take(-1, delay, true);
            pocket->take(-1, delay + 0.4, true);
            delay += 0.1;
        }
        after(1.7, &Playing::bet);
    }
    void bet() {
        for (const auto& bet : bets_)
            bet->bet(1750, true);
        after(1, &Playing::collect);
    }
    void collect() {
        for (const auto& collect : collects_)
            collect->collect();
        // Eight bets of 1750. The sum is written out, so it has to be changed together with the
        // bet.
        bank_->put(0, 14'000, true);
        after(0.7, &Playing::flop);
    }
    void flop() {
        pockets_[0]->open({12, 25}, true);
        pockets_[1]->fold();
        pockets_[4]->fold();
        board_->setCards({38, 7, 22}, true);
        after(1.8, &Playing::river);
    }
    void river() {
        // Takes the whole board again: the three cards of the flop come first, in the same order,
        // then the two new ones.
        board_->setCards({38, 7, 22, 20, 51}, true);
        after(1.5, &Playing::compare);
    }
    void compare() {
        pockets_[5]->open({24, 37}, true);
        // The first list is the hand of five, the second the cards that make its combination: 12,
        // 25, 38 and 51 all leave 12 when divided by 13.
        showdown_->show(board_->cards(), {12, 25, 38, 51, 22}, {12, 25, 38, 51});
        pockets_[0]->showdown({12, 25, 38, 51, 22}, {12, 25, 38, 51});
        after(3, &Playing::deal);
    }

    // The base class is complete before this is initialized, so board_ can be asked here.
    Ref<game::ShowdownCardsBehaviour> showdown_ = make<game::ShowdownCardsBehaviour>(board_->cardPositionY());
};

// Everybody bets, and the chips go into the pot. And again.
class Betting final : public TableScene {
public:
    Betting() : TableScene(Kind()) { bet(); }

private:
    void bet() {
        bank_->clear();
        // The bets grow by place: 350, 700, 1050. Eight of them make the 12'600 that collect()
        // puts into the pot.
        for (std::size_t i = 0; i < bets_.size(); ++i)
            bets_[i]->bet(350 * static_cast<double>(i + 1), true);
        Animator::current().delayedCall(1, bind(this, &Betting::collect));
    }
    void collect() {
        for (const auto& collect : collects_)
            collect->collect();
        bank_->put(0, 12'600, true);
        Animator::current().delayedCall(0.7, bind(this, &Betting::bet));
    }
};

} // namespace

std::vector<Page> tablePages() {
    std::vector<Page> pages{{"cards", deck}};
    using Kind = TableScene::Kind;
    // The first entry spells out its types and the others follow them. Each lambda copies its
    // Kind, because the list is gone when the page is built.
    for (const auto& [name, kind] : {std::pair("table-2", Kind{.seats = 2}),
                                     {"table-5", {.seats = 5, .cards = 4}},
                                     {"table-9", {}},
                                     {"table-video-2", {.seats = 2, .isVideo = true}},
                                     {"table-video-5", {.seats = 5, .isVideo = true}},
                                     {"table-video-9", {.isVideo = true}},
                                     {"table-vip-2", {.seats = 2, .isVideo = true, .isVip = true}},
                                     {"table-vip-5", {.seats = 5, .isVideo = true, .isVip = true}},
                                     {"table-vip-9", {.isVideo = true, .isVip = true, .cards = 4}}})
        pages.push_back({name, [kind = kind](GpuStage&) { return make<FullTable>(kind); }});
    pages.push_back({"movements-cards", [](GpuStage&) { return make<Playing>(); }});
    pages.push_back({"movements-chips", [](GpuStage&) { return make<Betting>(); }});
    return pages;
}

} // namespace poker::gallery
