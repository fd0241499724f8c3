#include <gtest/gtest.h>

#include "GalleryTheme.h"
#include "display/Animator.h"
#include "hands/PlayedTable.h"
#include "kit/Control.h"
#include "support/TestLoop.h"
#include "tables/CashDealer.h"

namespace poker::gallery {
namespace {

class RecordedHands : public testing::TestWithParam<bool> {};

// Their player uses the keys of the panel as a finger does.
TEST_P(RecordedHands, PlayToTheirEnd) {
    for (const RecordedHand& hand : recordedHands()) {
        SCOPED_TRACE(hand.name);
        TestLoop loop;
        Animator animator;
        dressTheControls(1, GetParam());
        const auto stage = make<GpuStage>(683, 384);
        const auto table = make<PlayedTable>(*stage, hand);
        stage->addChild(table->screen);
        int seconds = 0;
        for (; !table->isOver() && seconds < 120; ++seconds) {
            for (int frame = 0; frame < 10; ++frame) {
                loop.advance(100);
                animator.advance();
                ValidationQueue::get().validateAll();
            }
        }
        EXPECT_LT(seconds, 120);
        for (int seat = 0; seat < hand.seats; ++seat)
            EXPECT_FALSE(table->dealer().table().seat(seat).isAway) << "he has let his turn pass";
        EXPECT_EQ(loop.uncaught, std::vector<std::string>());
        stage->removeChildren();
    }
}

INSTANTIATE_TEST_SUITE_P(OnTheDeviceAndInABrowser, RecordedHands, testing::Bool());

} // namespace
} // namespace poker::gallery
