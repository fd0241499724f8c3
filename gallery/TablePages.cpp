#include "Pages.h"
#include "assets/AssetUtil.h"
#include "display/Animator.h"
#include "game/view/GameObjectDescriptor.h"
#include "game/view/TableView.h"
#include "game/view/cards/DistributeFromCroupierToBoardBehaviour.h"
#include "game/view/cards/PocketView.h"

namespace poker::gallery {

using game::Card;
using game::CardPool;

namespace {

Ref<game::GameObjectDescriptor> layouts() {
    Injector injector;
    injector.map<assets::AssetUtil>().toInstance(&assets::AssetUtil::getInstance);
    const auto tables = injector.create<game::GameObjectDescriptor>();
    tables->init();
    return tables;
}

// All cards of a deck, then the looks that a hand gives them.
Ref<DisplayObject> deck(GpuStage& stage) {
    stage.setColor(0x1D6B4A);
    const Ref<CardPool> pool = make<CardPool>(layouts()->measures());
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

// Placeholders stand where players will sit.
class Scene : public LayoutGroup {
public:
    Scene(int seats, bool isVideo, bool isVip, int cardsAmount) {
        setSize(StageSize::width, StageSize::height);
        const auto tables = layouts();
        const auto layout = tables->determinePreferredMetaTable(seats, isVideo, isVip);
        table_ = add(make<game::TableView>(), {.center = 0, .middle = -20});
        table_->init(*layout, tables->measures());
        table_->info().setName("Barcelona");
        table_->info().setBlinds(25000, 50000);
        board_ =
            make<game::DistributeFromCroupierToBoardBehaviour>(table_->layers().boardCards, table_->cards());
        for (int i = 0; i < seats; ++i)
            addSeat(*layout, layout->getPlaceMetaByIndex(i), cardsAmount, i != FREE_SEAT);
    }

protected:
    static constexpr int FREE_SEAT = 3;

    Ref<game::TableView> table_;
    Ref<game::DistributeFromCroupierToBoardBehaviour> board_;
    std::vector<Ref<game::PocketView>> pockets_; // of those who play

private:
    void addSeat(const game::MetaTable& layout, const game::PlaceMeta& place, int cardsAmount, bool isTaken) {
        if (!isTaken) return;
        const game::TableMeasures& all = table_->cards()->measures();
        const auto seat = make<DisplayContainer>();
        seat->moveTo(place.position.x, place.position.y);
        const auto box = make<Quad>(layout.avatarWidth, layout.avatarHeight, 0x2A3B4C);
        box->moveTo(-layout.avatarWidth / 2, -layout.avatarHeight / 2);
        seat->addChild(box);
        const auto pocket = make<game::PocketView>(table_->layers().pocketCards, table_->cards());
        pocket->init(place.cards,
                     {layout.avatarWidth * 0.5 - cardsAmount * all.handOpenCardWidth * 0.4,
                      layout.avatarHeight * 0.5 - all.handOpenCardHeight - 12},
                     place.position, cardsAmount);
        seat->addChild(pocket);
        table_->layers().seats->addChild(seat);
        pockets_.push_back(pocket);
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
        double delay = 0;
        for (const auto& pocket : pockets_) {
            pocket->clear();
            pocket->take(-1, delay, true);
            pocket->take(-1, delay + 0.4, true);
            delay += 0.1;
        }
        after(1.7, &Playing::flop);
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
    return pages;
}

} // namespace poker::gallery
