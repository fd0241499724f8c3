#include "display/Animator.h"

#include <gmock/gmock.h>

#include "display/Image.h"
#include "display/Movements.h"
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
        .onStart(unowned([&] { story.push_back("start"); }))
        .onComplete(unowned([&] { story.push_back("end"); }));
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
    animator.tween(*card, 0).to(property::X, 7).onComplete(unowned([&] {
        story.push_back("done");
        animator.tween(*card, 0).onComplete(unowned([&] { story.push_back("next"); }));
    }));
    EXPECT_TRUE(story.empty());
    pass(0);
    EXPECT_THAT(story, ElementsAre("done"));
    EXPECT_EQ(card->x(), 7);
    animator.tween(*card, 1).onComplete(unowned([&] { story.push_back("never"); }));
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

// A group of three, 0.1 s apart, then one more.
class MovementsTest : public AnimatorTest {
protected:
    Movements& fly() {
        Movements& flight = animator.together(*owner, 0.1);
        for (const Ref<Quad>& chip : chips)
            flight.move(*chip, 0.4).to(property::X, 10);
        flight.then().move(*card, 1).to(property::X, 10);
        flight.onComplete(unowned([this] { ++landings; }));
        return flight;
    }
    Ref<Object> owner = make<Object>();
    std::vector<Ref<Quad>> chips{make<Quad>(1, 1), make<Quad>(1, 1), make<Quad>(1, 1)};
    int landings = 0;
};

TEST_F(MovementsTest, EachStartsALittleLaterAndTheNextOnceAllHaveLanded) {
    fly();
    pass(0.15);
    EXPECT_GT(chips[1]->x(), 0);
    EXPECT_EQ(chips[2]->x(), 0);
    pass(0.44);
    EXPECT_EQ(chips[1]->x(), 10);
    EXPECT_EQ(card->x(), 0);
    pass(0.5);
    EXPECT_GT(card->x(), 0);
    EXPECT_EQ(landings, 0);
    pass(1);
    EXPECT_EQ(landings, 1);
    animator.together(*owner).onComplete(unowned([this] { ++landings; })); // a bet without chips
    pass(0);
    EXPECT_EQ(landings, 2);
}

TEST_F(MovementsTest, WhoIsGoneIsNotWaitedForButNothingFollowsWhatWasCancelled) {
    fly();
    chips[2] = nullptr;
    pass(5);
    EXPECT_EQ(landings, 1);
    chips[2] = make<Quad>(1, 1);
    fly();
    animator.cancelTweensOf(*chips[0]);
    pass(5);
    EXPECT_EQ(landings, 1);
    card->setX(0);
    fly();
    owner = nullptr;
    pass(5);
    EXPECT_EQ(landings, 1);
    EXPECT_EQ(card->x(), 0) << "all end with their owner";
}

} // namespace
} // namespace poker
