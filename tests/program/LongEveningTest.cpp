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
std::size_t countIn(DisplayObject& object) {
    std::size_t count = 1;
    if constexpr (!std::is_same_v<T, DisplayObject>) count = dynamic_cast<T*>(&object) ? 1 : 0;
    auto* group = dynamic_cast<DisplayContainer*>(&object);
    for (std::size_t i = 0; group && i < group->numChildren(); ++i)
        count += countIn<T>(*group->childAt(i));
    return count;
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
    // How many have begun.
    int hands() const { return table->dealer().game() ? table->dealer().game()->id : 0; }
    game::TableView& scene() { return table->view->room()->table(); }
    Stock stock() {
        return {.tweens = animator.count(),
                .objects = countIn<DisplayObject>(*stage),
                .cards = countIn<game::Card>(*stage) + scene().cards()->spareCount(),
                .chips = countIn<game::Chip>(*stage) + scene().chips()->factory().spareCount(),
                .bytes = bytesInUse()};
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
    const int count = wanted ? std::atoi(wanted) : 10;
    for (int i = 0; i < 20; ++i)
        frame();
    for (int i = 0; i < count; ++i)
        std::cout << i << ": " << playHand() << std::endl;
}

} // namespace
} // namespace poker::gallery
