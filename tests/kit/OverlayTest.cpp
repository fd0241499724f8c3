#include <gmock/gmock.h>

#include "display/Image.h"
#include "kit/Callout.h"
#include "kit/Drawers.h"
#include "kit/ToolTips.h"
#include "support/TestScreen.h"

namespace poker {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class OverlayTest : public testing::Test {
protected:
    OverlayTest() {
        Label::style([](Label& label) { label.setFontStyles({.font = "test"}); });
    }
    // Writes down the types of the events as they come.
    void record(EventDispatcher& source, std::initializer_list<EventName<ControlEvent>> names) {
        for (const EventName<ControlEvent>& name : names)
            source.listen(name, unowned([this](ControlEvent& event) { events.emplace_back(event.type()); }));
    }
    std::vector<std::string> take() { return std::exchange(events, {}); }

    TestScreen screen;
    std::vector<std::string> events;
};

TEST_F(OverlayTest, TheDrawerTellsWhenItHasComeToRestAndCannotBeDraggedShut) {
    auto drawers = make<Drawers>();
    auto table = make<Quad>(1, 1, 0x007700);
    auto panel = make<Quad>(160, 1, 0x333333);
    drawers->setContent(table);
    drawers->setLeftDrawer(panel);
    drawers->setOverlaySkin(make<Quad>(1, 1, 0));
    record(*drawers, {ControlEvent::OPEN, ControlEvent::CLOSE, ControlEvent::BEGIN_INTERACTION,
                      ControlEvent::END_INTERACTION});
    screen.stage->addChild(drawers);
    screen.frame();

    drawers->toggleLeftDrawer();
    screen.pass(100);
    EXPECT_THAT(take(), IsEmpty());
    screen.pass(300);
    EXPECT_THAT(take(), ElementsAre("open"));
    EXPECT_EQ(panel->x(), 0);

    screen.drag({300, 200}, {20, 200});
    screen.pass(400);
    EXPECT_TRUE(drawers->isLeftDrawerOpen());
    EXPECT_THAT(take(), IsEmpty());

    screen.tapAt({300, 200});
    screen.pass(400);
    EXPECT_THAT(take(), ElementsAre("close"));
    EXPECT_FALSE(panel->visible()) << "a picture of the screen must not show it";

    screen.drag({3, 200}, {140, 200});
    screen.pass(400);
    EXPECT_THAT(take(), ElementsAre("beginInteraction", "endInteraction", "open"));
    drawers->setLeftDrawerOpen(false, 0);
    take();
    screen.drag({200, 200}, {400, 200});
    EXPECT_THAT(take(), IsEmpty()) << "only the edge pulls it out";

    table->listen(TouchEvent::TOUCH, unowned([&](TouchEvent& event) {
                      if (event.phase == TouchPhase::ENDED) drawers->toggleLeftDrawer();
                  }));
    screen.tapAt({3, 200});
    screen.pass(400);
    EXPECT_TRUE(drawers->isLeftDrawerOpen()) << "a button at the edge opens it, too";
}

TEST_F(OverlayTest, OneCalloutShowsContentAfterContentAndLeavesThemAlive) {
    auto left = make<Quad>(20, 20, 0);
    auto right = make<Quad>(20, 20, 0);
    left->moveTo(100, 100);
    right->moveTo(400, 100);
    screen.stage->addChild(left);
    screen.stage->addChild(right);
    auto first = make<Label>();
    first->setText("100");
    auto second = make<Label>();
    second->setText("200");

    auto callout = make<Callout>();
    callout->setSides({IconPosition::RIGHT});
    callout->setClosingTouches(true, true);
    record(*callout, {ControlEvent::CLOSE});
    int firstLeft = 0;
    first->listen(DisplayEvent::REMOVED_FROM_STAGE, unowned([&] { ++firstLeft; }));

    // It opens while the touch that asked for it is still under way.
    left->listen(TouchEvent::TOUCH, unowned([&](TouchEvent& event) {
                     if (event.phase == TouchPhase::ENDED) callout->open(first, *left);
                 }));
    screen.tap(*left);
    ASSERT_TRUE(callout->isOpen());
    EXPECT_EQ(callout->x(), 120);
    EXPECT_EQ(firstLeft, 0);
    const double width = callout->width();
    first->setText("100,000,000");
    screen.frame();
    EXPECT_GT(callout->width(), width);

    callout->open(second, *right);
    EXPECT_EQ(firstLeft, 1);
    EXPECT_EQ(callout->x(), 420);
    EXPECT_THAT(take(), IsEmpty());
    screen.drag(screen.middleOf(*callout), {600, 350});
    EXPECT_FALSE(callout->isOpen()) << "a touch ended outside";
    EXPECT_THAT(take(), ElementsAre("close"));

    callout->open(first, *right);
    EXPECT_EQ(first->stage(), screen.stage.get());
    right->removeFromParent();
    EXPECT_FALSE(callout->stage()) << "it has nothing to point at";
    EXPECT_EQ(firstLeft, 2);
}

TEST_F(OverlayTest, ACenteredPopUpStaysInTheMiddleOfWhatChanges) {
    auto popUp = make<Label>();
    popUp->setSize(100, 40);
    int left = 0;
    popUp->listen(DisplayEvent::REMOVED_FROM_STAGE, unowned([&] { ++left; }));
    PopUpLayer& layer = PopUpLayer::of(*screen.stage);
    layer.addCentered(popUp, true);
    popUp->setWidth(200);
    screen.frame();
    EXPECT_EQ(screen.middleOf(*popUp), (Point{341.5, 192}));
    screen.stage->resize(800, 384);
    EXPECT_EQ(screen.middleOf(*popUp), (Point{400, 192}));
    EXPECT_TRUE(screen.stage->hitTest({790, 10})) << "the overlay covers the new stage";
    layer.remove(*popUp);
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(screen.stage->hitTest({790, 10}));
}

TEST_F(OverlayTest, AToolTipFollowsItsText) {
    ToolTips tips(*screen.stage);
    Ref<Label> shown;
    tips.labelFactory = [&] { return shown = make<Label>(); };
    auto button = make<Label>();
    button->setSize(50, 50);
    button->setToolTip("Off");
    screen.stage->addChild(button);
    screen.frame();
    screen.touches.move(0, {20, 20});
    screen.pass(700);
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->text(), "Off");
    button->setToolTip("On");
    button->raiseBubbling(ToolTips::REFRESH);
    EXPECT_EQ(shown->text(), "On");
    EXPECT_TRUE(shown->stage());
}

} // namespace
} // namespace poker
