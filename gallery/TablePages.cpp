#include <cmath>

#include "Pages.h"
#include "TableLayouts.h"
#include "display/Animator.h"
#include "game/view/TableView.h"
#include "game/view/cards/DistributeFromCroupierToBoardBehaviour.h"
#include "game/view/chips/ChipAnimations.h"
#include "game/view/seats/PlaceView.h"

namespace poker::gallery {

using game::Card;
using game::CardPool;

namespace {

// All cards of a deck, then the looks that a hand gives them.
Ref<DisplayObject> deck(GpuStage& stage) {
    stage.setColor(0x1D6B4A);
    const Ref<CardPool> pool = make<CardPool>(tableLayouts()->measures());
    const auto all = make<DisplayContainer>();
    const auto put = [&](const Ref<Card>& card, double x, double y) {
        card->moveTo(x, y);
        card->open(false);
        all->addChild(card);
        return card;
    };
    for (int value = 0; value < 52; ++value)
        put(pool->createBoardCard(value), 32 + 41 * (value % 13), 66 + 62 * (value / 13));
    for (int value = 0; value < 13; ++value)
        put(pool->createPlayerHandOpenCard(value + 13 * (value % 4)), 26 + 29 * value, 298);
    put(pool->createBoardCard(50), 440, 316)->setFold(true);
    put(pool->createBoardCard(37), 485, 316)->setCombo(true);
    put(pool->createBoardCard(24), 530, 316)->setRewardCombo(true);
    put(pool->createBoardCard(11), 575, 316)->setRewardNoCombo(true);
    for (std::size_t i = 0; i < all->numChildren(); ++i)
        static_cast<Card*>(all->childAt(i))->setComboVisible(true);
    const Ref<Card> back = pool->createBoardCard(-1);
    back->moveTo(620, 316);
    all->addChild(back);
    const Ref<Card> dealt = pool->createPlayerHandCard(-1);
    dealt->moveTo(655, 316);
    all->addChild(dealt);
    return all;
}

// A table with its players.
class Scene : public LayoutGroup {
public:
    Scene(int seats, bool isVideo, bool isVip, int cardsAmount) {
        setSize(StageSize::width, StageSize::height);
        const auto tables = tableLayouts();
        const auto layout = tables->determinePreferredMetaTable(seats, isVideo, isVip);
        table_ = add(make<game::TableView>(), {.center = 0, .middle = -20});
        table_->init(*layout, tables->measures());
        table_->info().setName("Barcelona");
        table_->info().setBlinds(25000, 50000);
        board_ =
            make<game::DistributeFromCroupierToBoardBehaviour>(table_->layers().boardCards, table_->cards());
        bank_ =
            make<game::PutChipsBehavior>(table_->chips(), tables->measures().croupierPoint(), layout->pots);
        for (const Ref<game::PlaceView>& seat : table_->seats())
            fillSeat(*seat, layout->getPlaceMetaByIndex(seat->index()), cardsAmount);
    }

protected:
    static constexpr int FREE_SEAT = 3;
    static constexpr int RESERVED_SEAT = 5;

    Ref<game::TableView> table_;
    Ref<game::DistributeFromCroupierToBoardBehaviour> board_;
    std::vector<Ref<game::PocketView>> pockets_; // of those who play
    std::vector<Ref<game::BetBehaviour>> bets_;  // theirs
    std::vector<Ref<game::CollectBehaviour>> collects_;
    Ref<game::PutChipsBehavior> bank_;

private:
    void fillSeat(game::PlaceView& seat, const game::PlaceMeta& place, int cardsAmount) {
        seat.init(cardsAmount);
        seat.initSitButton();
        if (seat.index() == FREE_SEAT) return seat.showFree();
        if (seat.index() == RESERVED_SEAT) return seat.showReserved();
        seat.showPlayer();
        const int i = seat.index();
        seat.avatar().setNickName(i % 2 == 0 ? "Anna" : "Константин Константинопольский");
        seat.avatar().setLevel(3 * i + 1);
        seat.avatar().updateBalance(std::pow(17, i + 1), false);
        if (i == 0) seat.showAsDealer();
        if (i == 1) seat.avatar().showAction(0x1BA9FF, "All-in");
        if (i == 2) seat.player().showProgress(20);
        pockets_.emplace_back(&seat.pocket());
        const auto stack = make<game::StackOfChips>();
        bets_.push_back(make<game::BetBehaviour>(table_->chips(), stack, place.position, place.bet, i));
        collects_.push_back(make<game::CollectBehaviour>(table_->chips(), stack,
                                                         table_->cards()->measures().croupierPoint()));
    }
};

// In the middle of a hand.
class Standing final : public Scene {
public:
    Standing(int seats, bool isVideo, bool isVip, int cardsAmount)
        : Scene(seats, isVideo, isVip, cardsAmount) {
        for (std::size_t i = 0; i < pockets_.size(); ++i) {
            std::vector<int> cards;
            for (int card = 0; card < cardsAmount; ++card) {
                cards.push_back((static_cast<int>(i) * 11 + card * 17) % 52);
                pockets_[i]->take(-1, 0, false);
            }
            if (i % 2 == 0) pockets_[i]->open(cards, false);
            if (i != 0) continue;
            pockets_[i]->setComboHint("Full house");
            pockets_[i]->showComboBackLight(cards);
            pockets_[i]->setComboVisible(true);
        }
        constexpr double BETS[] = {50'000, 999'999, 499'994, 30, 1234, 2.5e9, 750, 1e12, 64'000};
        for (std::size_t i = 0; i < bets_.size(); ++i)
            bets_[i]->bet(BETS[i], false);
        for (int pot = 0; pot < std::min<int>(4, seats - 1); ++pot)
            bank_->put(pot, BETS[8 - pot], false);
        if (seats == 2) {
            table_->info().showWaiting("Waiting for 1 more player");
        } else {
            board_->setCards({12, 24, 36, 8, 44}, false);
        }
        table_->showCroupierSpeech("Full house");
    }
};

// Cards are dealt, opened, folded and compared. And again.
class Playing final : public Scene {
public:
    Playing() : Scene(9, false, false, 2) { deal(); }

private:
    void after(double seconds, void (Playing::*step)()) {
        Animator::current().delayedCall(seconds, bind(this, step));
    }
    void deal() {
        board_->clear();
        bank_->clear();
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
        board_->setCards({38, 7, 22, 20, 51}, true);
        after(1.5, &Playing::compare);
    }
    void compare() {
        pockets_[5]->open({24, 37}, true);
        showdown_->show(board_->cards(), {12, 25, 38, 51, 22}, {12, 25, 38, 51});
        pockets_[0]->showdown({12, 25, 38, 51, 22}, {12, 25, 38, 51});
        after(3, &Playing::deal);
    }

    Ref<game::ShowdownCardsBehaviour> showdown_ = make<game::ShowdownCardsBehaviour>(board_->cardPositionY());
};

// Everybody bets, and the chips go into the pot. And again.
class Betting final : public Scene {
public:
    Betting() : Scene(9, false, false, 2) { bet(); }

private:
    void bet() {
        bank_->clear();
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
    struct Kind {
        const char* name;
        int seats;
        bool isVideo;
        bool isVip;
        int cards;
    };
    for (const Kind& kind : {Kind{"table-2", 2, false, false, 2},
                             {"table-5", 5, false, false, 4},
                             {"table-9", 9, false, false, 2},
                             {"table-video-9", 9, true, true, 4}}) {
        pages.push_back({kind.name, [kind](GpuStage&) {
                             return make<Standing>(kind.seats, kind.isVideo, kind.isVip, kind.cards);
                         }});
    }
    pages.push_back({"movements-cards", [](GpuStage&) { return make<Playing>(); }});
    pages.push_back({"movements-chips", [](GpuStage&) { return make<Betting>(); }});
    return pages;
}

} // namespace poker::gallery
