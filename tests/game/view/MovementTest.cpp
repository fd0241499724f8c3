#include <gtest/gtest.h>

#include "CardMeasures.h"
#include "game/view/cards/DistributeFromCroupierToBoardBehaviour.h"
#include "game/view/cards/PocketView.h"
#include "game/view/cards/ShowdownCardsBehaviour.h"
#include "game/view/chips/BetBehaviour.h"
#include "game/view/chips/PutChipsBehavior.h"
#include "game/view/pots/RefundChipsBehaviour.h"
#include "game/view/pots/RewardBehaviour.h"
#include "support/PlainPictures.h"
#include "support/TestScreen.h"

namespace poker::game {
namespace {

constexpr Point CROUPIER{300, 20};
constexpr Point SEAT{10, 200};
constexpr Point CARDS{40, 180};
constexpr Point BET{100, 150};
constexpr Point POT{250, 60};

// Everything that flies over a table, frame by frame.
class Movement : public testing::TestWithParam<int> {
protected:
    Movement() {
        addPlainPictures();
        pocket = make<PocketView>(cards, pool);
        layer = make<ChipsContainer>(flying, 9);
        for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{layer, flying, cards})
            screen.stage->addChild(part);
        pocket->init(CARDS, {0, 0, 21, 36}, SEAT, 2);
        bet = make<BetBehaviour>(layer, stack, SEAT, BET, 3);
        stack->setSize(35, 14);
        for (int pot = 0; pot < 2; ++pot) {
            const auto pots = make<StackOfChips>();
            pots->setSize(35, 14);
            layer->addBankStack(pots, POT, pot);
        }
        putting = make<PutChipsBehavior>(layer, CROUPIER, std::vector{POT, POT});
    }
    void frame(double milliseconds) {
        screen.loop.advance(milliseconds);
        screen.frame();
    }

    // It comes to rest after so many seconds, and not a frame earlier or later; or goes, on its way there.
    void expectAt(const char* what, const Ref<DisplayObject>& object, double seconds, Point end, bool goes) {
        const double step = 1000.0 / GetParam();
        const double near = goes ? 16 : 1e-6; // as far as it gets in a frame
        int last = 0;                         // the frame before the end
        Point seen;
        for (int i = 1; i <= 4 * GetParam(); ++i) {
            if (object->parent()) seen = {object->x(), object->y()};
            frame(i == 1 ? step + 0.1 : step); // no frame is just in time
            const bool isThere = std::hypot(object->x() - end.x, object->y() - end.y) < near;
            if (goes ? object->parent() != nullptr : !isThere) last = i;
        }
        if (!goes) seen = {object->x(), object->y()};
        EXPECT_LT(std::hypot(seen.x - end.x, seen.y - end.y), near)
            << what << " ends at " << seen.x << ", " << seen.y;
        EXPECT_EQ(last + 1, static_cast<int>(std::ceil((1000 * seconds - 0.1) / step)))
            << what << " at " << GetParam() << " frames a second";
    }
    Ref<DisplayObject> lastFlying() { return Ref<DisplayObject>(flying->childAt(flying->numChildren() - 1)); }

    TestScreen screen;
    Ref<DisplayContainer> cards = make<DisplayContainer>();
    Ref<DisplayContainer> flying = make<DisplayContainer>();
    Ref<CardPool> pool = make<CardPool>(cardMeasures(CROUPIER));
    Ref<PocketView> pocket;
    Ref<ChipsContainer> layer;
    Ref<StackOfChips> stack = make<StackOfChips>();
    Ref<BetBehaviour> bet;
    Ref<PutChipsBehavior> putting;
};

TEST_P(Movement, OfCardsEndsWhereAndWhenItShould) {
    pocket->take(-1, 0, true);
    pocket->take(-1, 0.4, true);
    expectAt("a dealt card", pocket->pocketCards()[1], 0.8, CARDS, false);
    pocket->fold();
    expectAt("a folded card", pocket->pocketCards()[1], 1.2, CROUPIER, true);

    const auto board = make<DistributeFromCroupierToBoardBehaviour>(cards, pool);
    board->setCards({1, 2, 3}, true);
    const Point middle{cardMeasures(CROUPIER).flop.x, board->cardPositionY()};
    expectAt("the third card of the flop", board->cards()[2], 0.6, middle, false);
    const auto showdown = make<ShowdownCardsBehaviour>(board->cardPositionY());
    showdown->show(board->cards(), {3}, {3});
    expectAt("a winner's card", board->cards()[2], 2, middle, false);
}

TEST_P(Movement, OfChipsEndsWhereAndWhenItShould) {
    constexpr double FIVE_CHIPS = 750;
    bet->bet(FIVE_CHIPS, true);
    const Ref<Chip> chip = stack->chips().back();
    expectAt("a bet", chip, 0.3 + 4 * 0.05, stack->calculateChipPosition(*chip), false);
    make<CollectBehaviour>(layer, stack, CROUPIER)->collect();
    expectAt("a collected bet", chip, 0.5 + 4 * 0.02, CROUPIER, true);

    putting->put(0, FIVE_CHIPS, true);
    const Ref<StackOfChips> pot = layer->getBankStackByIndex(0);
    expectAt("a pot", pot->chips().back(), 0.5, pot->calculateChipPosition(*pot->chips().back()), false);
    const auto reward = make<RewardModel>();
    reward->addPot(make<PotModel>(table::PotContract{.amount = FIVE_CHIPS}));
    const auto rewarding = make<RewardBehaviour>(layer, CROUPIER);
    rewarding->reward(reward, {});
    expectAt("a pot that nobody wins", lastFlying(), 1 + 4 * 0.02, CROUPIER, true);
    make<TipsBehaviour>(layer, SEAT, CROUPIER)->tips(7);
    expectAt("a tip", lastFlying(), 1, CROUPIER, true);

    const auto refund = make<RefundChipsBehaviour>(layer, putting);
    refund->refund({.amount = FIVE_CHIPS}, SEAT, 1);
    const Ref<Chip> back = layer->getBankStackByIndex(1)->chips().back();
    expectAt("an uncalled bet", back, 0.5 + 1 + 0.1 + 4 * 0.02 + 1, SEAT, true);
}

INSTANTIATE_TEST_SUITE_P(FramesASecond, Movement, testing::Values(30, 144));

} // namespace
} // namespace poker::game
