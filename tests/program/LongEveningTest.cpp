#include <gtest/gtest.h>
#include <malloc.h>

#include <random>

#include "GalleryTheme.h"
#include "display/Animator.h"
#include "game/PokerGameModel.h"
#include "game/screen/GameRoom.h"
#include "game/screen/GameView.h"
#include "game/view/TableView.h"
#include "game/view/chips/ChipsContainer.h"
#include "game/view/pots/BoardCardsComponent.h"
#include "game/view/seats/PlaceView.h"
#include "hands/PlayedTable.h"
#include "support/Seen.h"
#include "support/TestLoop.h"
#include "tables/CashDealer.h"

extern "C" std::size_t __sanitizer_get_current_allocated_bytes();

namespace poker::gallery {
namespace {

std::size_t bytesInUse() {
#if defined(__SANITIZE_ADDRESS__)
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks;
#endif
}

template <class T>
std::size_t count(DisplayObject& where) {
    return present<T>(where).size();
}
std::size_t countSeen(DisplayObject& where) {
    return std::ranges::count_if(present<DisplayObject>(where),
                                 [](const auto& object) { return !object->isHidden(); });
}

// What there is at a table, used or spare.
struct Stock {
    std::size_t tweens;
    std::size_t objects;
    std::size_t cards;
    std::size_t chips;
    std::size_t bytes;
    friend std::ostream& operator<<(std::ostream& out, const Stock& stock) {
        return out << stock.tweens << " tweens, " << stock.objects << " objects, " << stock.cards
                   << " cards, " << stock.chips << " chips, " << stock.bytes << " bytes";
    }
};

struct LongEvening : testing::Test {
    LongEvening() { stage->addChild(table->screen); }
    ~LongEvening() override { stage->removeChildren(); }

    void frame() {
        loop.advance(100);
        animator.advance();
        ValidationQueue::get().validateAll();
    }
    void passSeconds(int seconds) {
        for (int i = 0; i < 10 * seconds; ++i)
            frame();
    }
    // How many have begun.
    int hands() const { return table->dealer().game() ? table->dealer().game()->id : 0; }
    game::TableView& scene() { return table->view->room()->table(); }
    Stock stock() {
        return {.tweens = animator.count(),
                .objects = countSeen(*stage),
                .cards = count<game::Card>(*stage) + scene().cards()->spareCount(),
                .chips = count<game::Chip>(*stage) + scene().chips()->factory().spareCount(),
                .bytes = bytesInUse()};
    }
    static void expectNoMore(const Stock& now, const Stock& before) {
        EXPECT_LE(now.tweens, before.tweens);
        EXPECT_LE(now.objects, before.objects + 9); // each seat may tell something more
        EXPECT_LE(now.cards, before.cards);
        EXPECT_LE(now.chips, before.chips + game::ChipsFactory::MAX_CHIPS); // some bets need more than others
    }
    // The least that there is at once during a hand.
    Stock playHand() {
        Stock least = stock();
        const int now = hands();
        for (int frames = 0; hands() == now; ++frames) {
            if (frames > 1200) throw Error("The hand doesn't end");
            frame();
            const Stock next = stock();
            least = {std::min(least.tweens, next.tweens), std::min(least.objects, next.objects), next.cards,
                     next.chips, std::min(least.bytes, next.bytes)};
        }
        return least;
    }

    int seatOf(const server::Player& player) { return table->dealer().seatOf(player); }
    // Each on his own chair. False: one has to wait for it.
    bool seatGuests(const std::vector<Ref<server::Player>>& guests) {
        server::CashDealer& dealer = table->dealer();
        bool areThere = true;
        for (int seat = 0; const Ref<server::Player>& guest : guests) {
            const int chair = seat++;
            if (seatOf(*guest) == chair) continue;
            areThere = false;
            if (const Ref<server::Player> other = dealer.table().seat(chair).player) {
                dealer.leave(*other);
            } else {
                dealer.reserve(chair, *guest);
                dealer.sitDown(*guest, 20'000);
            }
        }
        return areThere;
    }

    TestLoop loop;
    Animator animator;
    const theme::Look& look = dressTheControls(1, false);
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
    Ref<PlayedTable> table =
        make<PlayedTable>(*stage, RecordedHand{.stacks = std::vector(9, 200), .cards = 3});
};

// HANDS=500 makes it long.
TEST_F(LongEvening, LeavesNothingOnTheTable) {
    const char* wanted = std::getenv("HANDS");
    passSeconds(2);
    for (int i = 0; i < 5; ++i)
        playHand();
    const Stock before = playHand();
    const int hands = wanted ? std::atoi(wanted) : 5;
    for (int i = 1; i < hands; ++i)
        playHand();
    const Stock after = playHand();
    std::cout << before << "\n" << after << "\n";
    expectNoMore(after, before);
    // Now and then something grows, and the server notes each hand.
    EXPECT_LE(after.bytes, before.bytes + 50'000 + 500 * static_cast<std::size_t>(hands));
}

// The table is closed and opened again, players leave and come back, and news is lost or comes twice, in the
// middle of whatever moves.
TEST_F(LongEvening, GoesOnWhateverHappens) {
    passSeconds(2);
    playHand();
    playHand();
    const Stock before = playHand();
    std::vector<Ref<server::Player>> guests;
    for (int seat = 0; seat < 9; ++seat)
        guests.push_back(table->dealer().table().seat(seat).player);
    const char* seed = std::getenv("SEED");
    std::mt19937 random(seed ? static_cast<unsigned>(std::atoi(seed)) : 1);
    const auto upTo = [&](unsigned most) { return static_cast<int>(random() % (most + 1)); };
    for (int i = 0; i < 15; ++i) {
        table->copies = [&random] { return std::array{0, 1, 1, 1, 1, 2}[random() % 6]; };
        for (int frames = upTo(40); frames > 0; --frames)
            frame();
        if (upTo(1)) {
            const std::size_t seat = random() % guests.size();
            if (seatOf(*guests[seat]) >= 0) table->dealer().leave(*guests[seat]);
            for (int frames = upTo(20); frames > 0; --frames)
                frame();
            seatGuests(guests);
        } else {
            table->close();
            for (int frames = upTo(5); frames > 0; --frames)
                frame();
            table->open();
        }
    }
    table->copies = nullptr;
    do {
        playHand();
    } while (!seatGuests(guests));
    playHand(); // by its end no seat shows two gifts any more, the last and the next
    expectNoMore(playHand(), before);
    EXPECT_EQ(loop.uncaught, std::vector<std::string>());
    table->close();
    passSeconds(6); // what showed gifts would show the next one
    EXPECT_EQ(animator.count(), 0U);
}

} // namespace
} // namespace poker::gallery
