#include <gtest/gtest.h>

#include <numeric>

#include "assets/AssetUtil.h"
#include "display/text/Fonts.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/view/MetaTable.h"
#include "game/view/chips/ChipsContainerMediator.h"
#include "game/view/chips/PutChipsBehavior.h"
#include "support/FiveSeats.h"
#include "support/Seen.h"
#include "support/TestPlayer.h"
#include "support/TestScreen.h"
#include "table/GameEvent.h"

namespace poker::game {
namespace {

constexpr Point SEAT{10, 200};
constexpr Point BET{100, 150};
constexpr Point CROUPIER{300, 20};
constexpr double CHIP_SIZE = 9; // half as large as its picture, which is 18 × 15

void addPictures() {
    for (const double marker : Chip::AMOUNT_MARKERS)
        assets::AssetUtil::getInstance()->addTexture("chips_" + numberText(marker),
                                                     Texture::fromBitmap(Bitmap(18, 15)));
    assets::AssetUtil::getInstance()->addTexture("table_half", Texture::fromBitmap(Bitmap(40, 20)));
    Fonts::get().add("test", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
}

std::vector<double> amounts(const StackOfChips& stack) {
    std::vector<double> all;
    for (const Ref<Chip>& chip : stack.chips())
        all.push_back(chip->amount());
    return all;
}

struct ChipsOnTable : testing::Test {
    ChipsOnTable() {
        addPictures();
        layer = make<ChipsContainer>(flying, CHIP_SIZE);
        screen.stage->addChild(layer);
        screen.stage->addChild(flying);
        bet = make<BetBehaviour>(layer, stack, SEAT, BET, 3);
        stack->setSize(35, 14);
        stack->setGap(2);
        stack->setChipsGap(2);
        stack->setChipsStackIntent(4);
        screen.frame();
    }
    void step(double milliseconds) {
        screen.loop.advance(milliseconds);
        screen.frame();
    }
    // Beside the stack.
    std::string amount() const { return seenTexts(*stack); }

    TestScreen screen;
    Ref<DisplayContainer> flying = make<DisplayContainer>();
    Ref<ChipsContainer> layer;
    Ref<StackOfChips> stack = make<StackOfChips>();
    Ref<BetBehaviour> bet;
};

TEST_F(ChipsOnTable, AnAmountIsSplitIntoAsManyChipsAsAStackHolds) {
    using Bundle = std::vector<double>;
    const std::pair<double, Bundle> cases[] = {{30, {25, 5}},
                                               {750, {500, 100, 100, 25, 25}},
                                               {1234, {1000, 100, 100, 25, 5, 1, 1, 1, 1}},
                                               {2.5, {1, 1}},
                                               {0.5, {}},
                                               {-3, {}},
                                               {2.5e9, {1e9, 1e9, 5e8}}};
    for (const auto& [amount, bundle] : cases)
        EXPECT_EQ(ChipsFactory::getChipMarkerBundle(amount), bundle) << amount;
    for (const double amount : {499'994.0, 999'999.0, 1e12, 1e18}) {
        const Bundle bundle = ChipsFactory::getChipMarkerBundle(amount);
        EXPECT_EQ(bundle.size(), 27U);
        EXPECT_EQ(std::accumulate(bundle.begin(), bundle.end(), 0.0), amount);
    }
}

TEST_F(ChipsOnTable, AChipRefusesWhatItCannotBeWorth) {
    const auto chip = make<Chip>(CHIP_SIZE);
    chip->setAmount(30);
    for (const double amount : {0.0, -1.0, NaN})
        EXPECT_THROW(chip->setAmount(amount), ArgumentError);
    EXPECT_EQ(chip->amount(), 30);
    EXPECT_EQ(chip->width(), CHIP_SIZE);
}

TEST_F(ChipsOnTable, StandInUpToThreeColumns) {
    const auto chip = make<Chip>(CHIP_SIZE);
    chip->setAmount(1);
    const double height = 7.5;
    struct Case {
        std::size_t index, count;
        double x, y;
    };
    for (const Case& a : {Case{0, 1, 13, -2}, Case{8, 9, 13, -34}, Case{0, 10, 7.5, -2},
                          Case{9, 10, 18.5, -2}, Case{0, 19, 7.5, -4}, Case{18, 19, 13, -2}}) {
        const Point place = stack->calculateAnotherChipPosition(*chip, a.index, a.count);
        EXPECT_DOUBLE_EQ(place.x, BET.x + a.x) << a.index << " of " << a.count;
        EXPECT_DOUBLE_EQ(place.y, BET.y + a.y - height) << a.index << " of " << a.count;
    }
    EXPECT_THROW(stack->calculateChipPosition(*chip), Error);
}

TEST_F(ChipsOnTable, ABetFliesFromThePlayerAndARaiseReplacesIt) {
    bet->bet(30, true);
    const Ref<Chip> second = stack->chips()[1];
    step(40);
    EXPECT_NE(stack->chips()[0]->x(), SEAT.x);
    EXPECT_EQ(second->x(), SEAT.x); // waits there, and can't be seen
    EXPECT_EQ(second->alpha(), 0);
    const Point place = stack->calculateChipPosition(*second);
    step(300);
    EXPECT_NE(second->x(), place.x);
    step(11);
    EXPECT_EQ(second->x(), place.x);
    EXPECT_EQ(second->y(), place.y);
    EXPECT_EQ(second->alpha(), 1);
    EXPECT_EQ(amount(), "30|");

    bet->bet(600, true);
    EXPECT_EQ(amounts(*stack), (std::vector<double>{500, 100}));
    EXPECT_EQ(layer->numChildren(), 3U); // with the stack
    screen.pass(400);
    EXPECT_EQ(amount(), "600|");
    bet->bet(0.5, true);
    screen.pass(400);
    EXPECT_EQ(amount(), "");
}

TEST_F(ChipsOnTable, AnAmountThatShowsAlreadyEndsTheCountThere) {
    stack->updateAmount(1000, true);
    screen.pass(80);
    ASSERT_EQ(amount(), "400|");
    stack->updateAmount(400, true);
    screen.pass(600);
    EXPECT_EQ(amount(), "400|");
}

TEST_F(ChipsOnTable, CollectedChipsAreGoneOnceTheyReachTheCroupier) {
    const auto collect = make<CollectBehaviour>(layer, stack, CROUPIER);
    bet->bet(27, true); // 25, 1, 1
    step(100);
    collect->collect(); // some are still on their way to the stack
    EXPECT_EQ(flying->numChildren(), 3U);
    screen.frame();
    step(530);
    EXPECT_EQ(stack->chips().size(), 1U);
    EXPECT_NEAR(stack->chips()[0]->x(), CROUPIER.x, 10);
    step(11);
    EXPECT_FALSE(stack->hasChips());
    EXPECT_EQ(flying->numChildren(), 0U);
    EXPECT_EQ(amount(), "");

    bet->bet(27, false);
    collect->collect();
    step(100);
    bet->bet(5, true); // the next round is quick
    screen.pass(1000);
    EXPECT_EQ(amounts(*stack), std::vector<double>{5});
    EXPECT_EQ(stack->chips()[0]->alpha(), 1);
    EXPECT_EQ(layer->factory().spareCount(), 9U);
}

TEST_F(ChipsOnTable, APotReportsOnceThatItsChipsLieThere) {
    const auto bank = make<PutChipsBehavior>(layer, CROUPIER, std::vector<Point>{{200, 100}, {240, 100}});
    int called = 0;
    int complete = 0;
    const Callback<> onComplete = unowned([&] { ++called; });
    bank->putChipsComplete.add(unowned([&] { ++complete; }));
    bank->put(0, 1500, true, onComplete);
    step(490);
    EXPECT_EQ(called, 0);
    step(11);
    EXPECT_EQ(called, 1);
    EXPECT_EQ(complete, 1);
    EXPECT_EQ(amounts(*layer->getBankStackByIndex(0)), (std::vector<double>{1000, 500}));

    bank->put(0, 2000, false, onComplete);
    screen.pass(1000);
    EXPECT_EQ(called, 1) << "nobody waits for what doesn't fly";
    bank->put(1, 0.5, true, onComplete);
    EXPECT_EQ(called, 2) << "without chips there is no flight to wait for";
    bank->put(7, 10, true, onComplete);
    EXPECT_EQ(layer->getBankStackByIndex(7)->x(), 240) << "the last point of the layout";
    bet->bet(10, true);
    bank->clear();
    screen.pass(1000);
    EXPECT_EQ(called, 2);
    EXPECT_FALSE(stack->hasChips());
    EXPECT_EQ(layer->numChildren(), 4U) << "the stacks alone";
    EXPECT_EQ(screen.animator.count(), 0U);
}

TEST_F(ChipsOnTable, NothingHangsWhenTheTableClosesUnderFlyingChips) {
    const auto collect = make<CollectBehaviour>(layer, stack, CROUPIER);
    const auto bank = make<PutChipsBehavior>(layer, CROUPIER, std::vector<Point>{{200, 100}});
    bet->bet(1234, true);
    collect->collect();
    bank->put(0, 750, true);
    make<TipsBehaviour>(layer, SEAT, CROUPIER)->tips(50);
    step(100);
    flying->dispose();
    layer->dispose();
    screen.pass(1500);
    EXPECT_EQ(screen.animator.count(), 0U);
    EXPECT_TRUE(screen.loop.uncaught.empty());
}

// The bets of an open table.
struct TableBets : testing::Test {
    TableBets() {
        addPictures();
        openFiveSeats(*game, *test.get<IGameObjectDescriptor>());
        sit("anna", 1);
        player(1).setBet(100);
        test.get<RememberedEvents>()->remember(foundation::ApplicationEvent::CREATE_GAME);
        test.bus().raise(foundation::ApplicationEvent::CREATE_GAME, game);
        test.injector().map<ChipsContainer>().toValue(layer);
        mediator = test.injector().create<ChipsContainerMediator>();
        mediator->initialize();
    }
    void sit(const std::string& guid, unsigned index) {
        tell(*game, {.guid = guid, .balance = 1000, .action = 7, .index = index, .playerCards = {}});
    }
    PokerPlayerModel& player(int seat) { return *game->players().getPlayerByIndex(seat); }
    std::vector<double> bet(int seat) { return amounts(*layer->getPlayerStackByIndex(seat)); }
    void pass(double milliseconds) {
        test.advance(milliseconds);
        animator.advance();
    }

    TestPlayer test;
    Animator animator;
    Ref<DisplayContainer> flying = make<DisplayContainer>();
    Ref<ChipsContainer> layer = make<ChipsContainer>(flying, CHIP_SIZE);
    Ref<PokerGameModel> game = test.injector().create<PokerGameModel>();
    Ref<ChipsContainerMediator> mediator;
};

TEST_F(TableBets, FollowThePlayersHandAfterHand) {
    using Bet = std::vector<double>;
    EXPECT_EQ(bet(1), Bet{100}) << "the table was opened in the middle of a hand";
    EXPECT_EQ(animator.count(), 0U);
    sit("bob", 3);
    for (int hand = 0; hand < 20; ++hand) {
        player(3).setBet(500);
        player(1).setBet(600);
        EXPECT_EQ(bet(3), Bet{500});
        EXPECT_EQ(bet(1), (Bet{500, 100}));
        pass(100);
        game->raise(PokerGameEvent::COLLECT_BETS);
        EXPECT_EQ(flying->numChildren(), 3U);
        player(1).setBet(0);
        player(3).setBet(0);
        pass(600);
        EXPECT_EQ(flying->numChildren(), 0U);
        EXPECT_EQ(bet(1), Bet{});
        player(1).setBet(50);
        game->raise(PokerGameEvent::AFTER_GAME);
        EXPECT_EQ(bet(1), Bet{});
        player(1).setBet(0);
    }
    EXPECT_EQ(layer->factory().spareCount(), 10U);
    test.bus().raise(table::GameEvent::SEND_TIPS, DealerTip{"bob", 3, "luck"});
    EXPECT_EQ(flying->numChildren(), 1U);
    pass(1100);
    EXPECT_EQ(flying->numChildren(), 0U);
}

TEST_F(TableBets, OfAHandWhoseEndWasLostGoBeforeTheNext) {
    sit("bob", 3);
    player(3).setBet(50);
    player(1).setBet(0);
    game->raise(PokerGameEvent::BEFORE_GAME);
    EXPECT_TRUE(bet(1).empty());
    EXPECT_EQ(bet(3), (std::vector<double>{25, 25})) << "his blind";
}

TEST_F(TableBets, StayWhenTheirPlayerLeaves) {
    sit("", 1);
    EXPECT_EQ(bet(1), std::vector<double>{100});
    game->raise(PokerGameEvent::COLLECT_BETS);
    pass(600);
    EXPECT_TRUE(bet(1).empty());
    sit("bob", 1);
    player(1).setBet(25);
    EXPECT_EQ(bet(1), std::vector<double>{25});
}

} // namespace
} // namespace poker::game
