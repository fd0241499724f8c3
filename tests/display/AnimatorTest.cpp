#include "display/Animator.h"

#include <gmock/gmock.h>

#include "display/Image.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

using testing::ElementsAre;

class AnimatorTest : public testing::Test {
protected:
    void pass(double seconds) {
        test.advance(seconds * 1000);
        animator.advance();
    }
    TestLoop test;
    Animator animator;
    Ref<Quad> card = make<Quad>(10, 10);
};

TEST_F(AnimatorTest, MovesAfterItsDelayAndReportsStartAndEnd) {
    std::vector<std::string> story;
    card->setX(50);
    animator.tween(*card, 2)
        .fromTo(property::X, 10, 20)
        .to(property::ALPHA, 0)
        .delay(1)
        .ease(ease::linear)
        .onStart([&] { story.push_back("start"); })
        .onComplete([&] { story.push_back("end"); });
    EXPECT_EQ(card->x(), 10) << "the start value holds during the delay";
    card->setAlpha(0.5);
    pass(0.5);
    EXPECT_TRUE(story.empty());
    pass(1.5);
    EXPECT_DOUBLE_EQ(card->x(), 15);
    EXPECT_DOUBLE_EQ(card->alpha(), 0.25) << "from where it was when the movement started";
    pass(10);
    EXPECT_EQ(card->x(), 20);
    EXPECT_THAT(story, ElementsAre("start", "end"));
    EXPECT_EQ(animator.count(), 0);
}

TEST_F(AnimatorTest, ATweenOfNoTimeReportsLaterAndOneOfADeadTargetNever) {
    std::vector<std::string> story;
    animator.tween(*card, 0).to(property::X, 7).onComplete([&] {
        story.push_back("done");
        animator.tween(*card, 0).onComplete([&] { story.push_back("next"); });
    });
    EXPECT_TRUE(story.empty());
    pass(0);
    EXPECT_THAT(story, ElementsAre("done"));
    EXPECT_EQ(card->x(), 7);
    animator.tween(*card, 1).onComplete([&] { story.push_back("never"); });
    card = nullptr;
    pass(5);
    EXPECT_THAT(story, ElementsAre("done"));
}

TEST_F(AnimatorTest, RepeatsThereAndBackUntilItIsCancelled) {
    animator.tween(*card, 1).to(property::X, 10).ease(ease::linear).repeat(-1, true);
    pass(0.25);
    EXPECT_DOUBLE_EQ(card->x(), 2.5);
    pass(1);
    EXPECT_DOUBLE_EQ(card->x(), 7.5);
    animator.cancelTweensOf(*card);
    pass(1);
    EXPECT_DOUBLE_EQ(card->x(), 7.5);
}

TEST_F(AnimatorTest, DelayedCallsEndWithTheirOwnerOrByName) {
    struct Owner : Object {
        void call() { ++calls; }
        int calls = 0;
    };
    auto owner = make<Owner>();
    animator.delayedCall(1, bind(owner.get(), &Owner::call));
    animator.delayedCall(2, bind(owner.get(), &Owner::call));
    pass(1);
    EXPECT_EQ(owner->calls, 1);
    animator.cancelCallsOf(bind(owner.get(), &Owner::call));
    pass(5);
    EXPECT_EQ(owner->calls, 1);
}

} // namespace
} // namespace poker
