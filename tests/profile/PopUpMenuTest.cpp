#include "profile/PopUpMenu.h"

#include <gtest/gtest.h>

#include "display/Image.h"
#include "popup/AbstractPopup.h"
#include "support/TestWindows.h"

using namespace poker;
using namespace poker::profile;

namespace {

struct Menu : testing::Test {
    Menu() {
        target->setSize(60, 80);
        target->moveTo(200, 100);
        screen.stage->addChild(make<Quad>(683, 384));
        screen.stage->addChild(target);
        menu->setDefaultButtonSize(20);
        menu->setTarget(target.get());
        menu->setDataProvider(make<ListCollection>(std::vector<Any>{
            PopUpMenuItem{.name = "profile"}, PopUpMenuItem{.name = "hidden", .isVisible = false},
            PopUpMenuItem{.name = "respect", .closeOnSelf = false}}));
        menu->listen(ControlEvent::TRIGGERED, unowned([this](ControlEvent& event) {
                         chosen += event.data.get<PopUpMenuItem>().name + (menu->isShowing() ? "+ " : "- ");
                     }));
        screen.frame();
    }
    Point middle(std::size_t button) { return screen.middleOf(*menu->buttonAt(button)); }

    TestScreen screen;
    Ref<popup::CloseViewManager> backKey = make<popup::CloseViewManager>(*screen.native);
    Ref<Button> target = make<Button>();
    Ref<PopUpMenu> menu = make<PopUpMenu>();
    std::string chosen;
};

TEST_F(Menu, fliesOutRoundItsTargetAndTellsWhatIsChosen) {
    screen.tap(*target);
    ASSERT_TRUE(menu->isShowing());
    EXPECT_FALSE(menu->buttonAt(0)->touchable()) << "while it flies, a tap is meant for the target";
    screen.pass(300);
    EXPECT_NEAR(middle(0).x, 230, 0.01);
    EXPECT_NEAR(middle(0).y, 100, 0.01) << "the ring is as large as the longer side";
    EXPECT_NEAR(middle(2).x, 230 + 40 * std::cos(-0.5235988), 0.01) << "hidden buttons take no place";
    screen.tapAt(middle(2));
    screen.tapAt(middle(0));
    EXPECT_EQ(chosen, "respect+ profile- ");
    EXPECT_FALSE(menu->isShowing());
}

TEST_F(Menu, aTapOnTheTargetClosesItForGood) {
    int taps = 0;
    target->listen(ControlEvent::TRIGGERED, unowned([&] { ++taps; }));
    for (const bool isOpen : {true, false, true}) {
        screen.tap(*target);
        EXPECT_EQ(menu->isShowing(), isOpen);
    }
    EXPECT_EQ(taps, 3) << "the one that closes it reaches the target too";
    screen.tapAt({600, 300});
    EXPECT_FALSE(menu->isShowing());
}

TEST_F(Menu, theBackKeyClosesItAndNothingElse) {
    int closed = 0;
    backKey->mapView(*target, unowned([&](DisplayObject&) { ++closed; }));
    menu->show();
    screen.press(Key::BACK);
    EXPECT_FALSE(menu->isShowing());
    EXPECT_EQ(closed, 0);
    screen.press(Key::BACK);
    EXPECT_EQ(closed, 1);
}

TEST_F(Menu, onlyOneIsOpen) {
    const auto other = make<PopUpMenu>();
    other->setDataProvider(menu->dataProvider());
    other->setTarget(target.get());
    menu->show();
    other->show();
    EXPECT_FALSE(menu->isShowing());
    EXPECT_TRUE(other->isShowing());
    screen.press(Key::BACK);
    EXPECT_FALSE(other->isShowing());
    menu->show();
    target->removeFromParent();
    EXPECT_FALSE(menu->isShowing());
}

TEST_F(Menu, opensForWhoHoldsItsTarget) {
    menu->setOpening(PopUpMenu::Opening::LONG_PRESS);
    target->setLongPress(0.5);
    screen.tap(*target);
    EXPECT_FALSE(menu->isShowing());
    screen.loop.loop.turn([&] { screen.touches.press(1, screen.middleOf(*target)); });
    screen.pass(600);
    EXPECT_TRUE(menu->isShowing());
    screen.loop.loop.turn([&] { screen.touches.release(1, screen.middleOf(*target)); });
    screen.pass(300);
    EXPECT_TRUE(menu->isShowing()) << "letting go is no touch beside it";
}

TEST_F(Menu, followsThePointer) {
    menu->setOpening(PopUpMenu::Opening::HOVER);
    const auto pointAt = [&](Point place) {
        screen.touches.move(0, place);
        screen.pass(300);
        return menu->isShowing();
    };
    EXPECT_TRUE(pointAt({230, 140}));
    EXPECT_TRUE(pointAt(middle(0)));
    EXPECT_FALSE(pointAt({600, 300}));
    EXPECT_TRUE(pointAt({230, 140}));
    screen.touches.press(0, {230, 140});
    screen.touches.release(0, {230, 140});
    EXPECT_FALSE(pointAt({231, 140})) << "it rests there";
    EXPECT_FALSE(pointAt({600, 300}));
    EXPECT_TRUE(pointAt({230, 140}));
}

TEST_F(Menu, opensOnlyForAPointerThatMoves) {
    menu->setOpening(PopUpMenu::Opening::HOVER);
    const auto window = make<Quad>(683, 384);
    screen.stage->addChild(window);
    screen.touches.move(0, {230, 140});
    window->removeFromParent();
    screen.touches.refreshHover();
    EXPECT_FALSE(menu->isShowing());
    screen.touches.move(0, {231, 140});
    EXPECT_TRUE(menu->isShowing());
}

TEST_F(Menu, leavesTouchesToTheKeysOfItsScreen) {
    struct Room : DisplayContainer, KeyScreen {
        bool isKeyAt(Point onStage) const override { return onStage.y < 100; }
    };
    const auto room = make<Room>();
    screen.stage->addChild(room);
    room->addChild(target);
    menu->setOpening(PopUpMenu::Opening::HOVER);
    screen.touches.move(0, {230, 140});
    screen.pass(300);
    const Point profile = middle(0);
    EXPECT_TRUE(menu->contains(*screen.stage->hitTest({profile.x, 101})));
    EXPECT_FALSE(menu->contains(*screen.stage->hitTest({profile.x, 99})));
    screen.touches.move(0, {profile.x, 99});
    EXPECT_FALSE(menu->isShowing());
}

TEST(MenuOnAScreen, closesWhenAWindowOpensByItself) {
    struct Window : popup::AbstractPopup {};
    TestWindows player;
    const auto face = make<Button>();
    player.stage->addChild(face);
    const auto menu = make<PopUpMenu>();
    menu->setDataProvider(make<ListCollection>(std::vector<Any>{PopUpMenuItem{.name = "profile"}}));
    menu->setTarget(face.get());
    menu->show();
    player.frame();
    ASSERT_TRUE(menu->isShowing());
    player.popups->showPopup<Window>();
    EXPECT_FALSE(menu->isShowing());
}

} // namespace
