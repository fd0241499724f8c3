/*
 * Covers the life of a control, from building and styling to drawing, and then the layouts that
 * place controls. Adding a control to the stage builds and styles it, and changes after that only
 * mark it invalid until screen.frame() draws it. Panel notes these steps in the shared story, so
 * the tests can compare their order. Layouts are tested both through LayoutGroup on the stage and
 * by calling arrange() directly with plain quads.
 */
#include "kit/Control.h"

#include <gmock/gmock.h>

#include "display/Image.h"
#include "kit/Button.h"
#include "kit/Label.h"
#include "kit/LayoutGroup.h"
#include "support/TestScreen.h"

namespace poker {
namespace {

using testing::ElementsAre;

// Shared by the panels, the style functions and the tests, so the fixture clears it before each
// test.
std::vector<std::string> story;

class Panel : public Styled<Panel, Control> {
public:
    double gap() const { return *gap_; }
    // Goes through setStyle() rather than a plain assignment, so that a value from the view can
    // outrank the theme's and a change leads to a redraw.
    void setGap(double gap) { setStyle(gap_, gap); }

protected:
    void initialize() override { story.push_back("build"); }
    void draw() override {
        story.push_back("draw" + std::string(isInvalid(STYLES) ? " styles" : "") +
                        (isInvalid(STATE) ? " state" : ""));
        // The size the panel takes when nobody sets one. With a themed width of 100 the result is
        // 100 by 20: the set width wins and the height comes from here.
        saveMeasurements(40, 20);
    }

private:
    Style<double> gap_{0};
};
// Registers no style of its own, so it shows whether a subclass falls back on its parent's.
class SidePanel : public Styled<SidePanel, Panel> {};

class ControlTest : public testing::Test {
protected:
    ControlTest() {
        story.clear();
        Panel::style([](Panel& panel) {
            story.push_back("style");
            panel.setGap(5);
            panel.setWidth(100);
        });
        Panel::style("wide", [](Panel& panel) { panel.setWidth(200); });
        Panel::style("airy", [](Panel& panel) { panel.setGap(20); });
    }
    TestScreen screen;
};

TEST_F(ControlTest, BuildsThenTakesItsStyleThenIsSeenAndRedrawsOnceAFrame) {
    auto panel = make<Panel>();
    // Whoever hears of new objects must find them built and styled already, so "mediator" has to
    // come last.
    screen.stage->objectAdded.add([](DisplayObject&) { story.push_back("mediator"); });
    screen.stage->addChild(panel);
    EXPECT_THAT(story, ElementsAre("build", "style", "mediator"));
    story.clear();
    screen.frame();
    // Three calls, one of them without a change, make one draw in the next frame. The frame after
    // that finds nothing invalid and draws nothing.
    panel->setEnabled(false);
    panel->setGap(6);
    panel->setGap(6);
    screen.frame();
    screen.frame();
    EXPECT_THAT(story, ElementsAre("draw styles state", "draw styles state"));
    EXPECT_EQ(panel->width(), 100);
    EXPECT_EQ(panel->height(), 20);
}

TEST_F(ControlTest, WhatTheViewSetWinsOverTheThemeForEver) {
    auto panel = make<Panel>();
    // Equal to the field's initial value, yet it must count as set. Otherwise the 20 of "airy"
    // would replace it.
    panel->setGap(0);
    panel->setWidth(33);
    panel->addStyleName("airy");
    screen.stage->addChild(panel);
    EXPECT_EQ(panel->gap(), 0);
    panel->addStyleName("wide");
    EXPECT_EQ(panel->explicitWidth(), 33);
}

TEST_F(ControlTest, EveryKnownNameAppliesInOrderAndTheDefaultOnlyWithoutOne) {
    auto panel = make<SidePanel>(); // dressed as its parent
    // A name without a style counts as no name, so the default still applies and gives the width
    // of 100.
    panel->addStyleName("unknown");
    screen.stage->addChild(panel);
    EXPECT_EQ(panel->explicitWidth(), 100);
    story.clear();
    // From here a known name is present, so the default's function, which would write "style" to
    // the story, must not run again.
    panel->setStyleName("airy");
    EXPECT_EQ(panel->gap(), 20);
    panel->addStyleName("wide");
    EXPECT_EQ(panel->explicitWidth(), 200);
    EXPECT_TRUE(story.empty()) << "no default";
}

TEST_F(ControlTest, AnErrorInOneRedrawLeavesTheFrameToTheOthers) {
    struct Broken : Control {
        void draw() override { throw Error("no texture"); }
    };
    auto panel = make<Panel>();
    screen.stage->addChild(make<Broken>());
    screen.stage->addChild(panel);
    screen.frame();
    EXPECT_EQ(panel->width(), 100);
    EXPECT_THAT(screen.loop.uncaught, ElementsAre("Error: no texture"));
}

TEST_F(ControlTest, WhatSaysAPhraseFollowsTheLanguageUntilItSaysSomethingElse) {
    Label::style([](Label& label) { label.setFontStyles({.font = "test"}); });
    std::string language = "en";
    // The key is captured by value because the phrase is evaluated after this call has returned.
    // The language is captured by reference so that a renewal reads its new value.
    const auto phrase = [&](const char* key) { return Words::phrase([&, key] { return key + language; }); };
    auto label = make<Label>(phrase("hello."));
    auto fixed = make<Label>(phrase("bye."));
    auto pooled = make<Button>(phrase("ok."));
    screen.stage->addChild(label);
    screen.stage->addChild(fixed);
    screen.frame();
    // A plain text ends the tie to the phrase, so renewing must leave "Anna" alone.
    fixed->setText("Anna");
    language = "tr";
    Words::renew();
    screen.frame();
    EXPECT_EQ(label->textRenderer()->text(), "hello.tr");
    EXPECT_EQ(fixed->textRenderer()->text(), "Anna");
    // Off the stage while the language changed, it still has to show the new one once it is added.
    screen.stage->addChild(pooled);
    screen.frame();
    EXPECT_EQ(pooled->labelRenderer()->text(), "ok.tr");
}

TEST_F(ControlTest, AGroupGrowsWithItsChildrenAndAnchorsHoldThemInPlace) {
    Label::style([](Label& label) { label.setFontStyles({.font = "test"}); });
    auto group = make<LayoutGroup>();
    group->setSize(200, 100);
    auto title = make<Label>("Title");
    // Before the one that it hangs on.
    auto text = group->add("Text", {.left = 7, .top = 5, .below = title});
    group->add(title, {.center = 0, .top = 10});
    screen.stage->addChild(group);
    screen.frame();
    EXPECT_NEAR(title->x() + title->width() / 2, 100, 0.01);
    EXPECT_NEAR(text->y(), 10 + title->height() + 5, 0.01);

    // Across first: a text is as high as its width makes it.
    auto form = make<LayoutGroup>();
    form->setWidth(60);
    // The anchors leave 60 - 5 - 5 = 50 for the width. The height follows from the wrapped lines,
    // and the form then adds 5 above and 5 below.
    auto lines = form->add("These words need several lines", {.left = 5, .right = 5, .top = 5, .bottom = 5});
    lines->setWordWrap(true);
    // A width of 20 halves the 40 by 20 quad, so its height becomes 10. Held to the right edge it
    // starts at 60 - 20 = 40.
    auto picture = form->add(make<Quad>(40, 20), {.right = 0, .top = 0, .width = 20});
    screen.stage->addChild(form);
    screen.frame();
    EXPECT_EQ(lines->width(), 50);
    EXPECT_GT(lines->height(), 2 * title->height());
    EXPECT_NEAR(form->height(), lines->height() + 10, 0.01);
    EXPECT_EQ(picture->height(), 10) << "in proportion";
    EXPECT_EQ(picture->x(), 40);

    lines->setPadding(40); // no room is left
    // Even when there is no room for a single letter, wrapping has to come to an end, also for a
    // trailing blank and for an empty text.
    for (const char* text : {"These words", "word ", ""}) {
        lines->setText(text);
        screen.frame();
        EXPECT_EQ(lines->width(), 50) << text;
    }

    auto row = make<LayoutGroup>();
    row->setLayout(make<HorizontalLayout>());
    auto one = make<Label>("1");
    row->addChild(one);
    screen.stage->addChild(row);
    screen.frame();
    const double narrow = row->width();
    // No one touches the row itself: a child that changes its size must make the row measure
    // itself again.
    one->setText("1,000,000");
    screen.frame();
    EXPECT_GT(row->width(), narrow * 3);
    const double wide = row->width();
    row->addChild(make<Quad>(50, 10));
    screen.frame();
    EXPECT_EQ(row->width(), wide + 50);
}

TEST_F(ControlTest, AGroupHasRoomForWhatStretchesAboveASibling) {
    auto group = make<LayoutGroup>();
    auto foot = group->add(make<Quad>(40, 30), {.bottom = 3});
    auto body = make<Quad>(40, 20);
    // The heights add up from below: 3 + 30 for the foot, 1 + 20 for the body and 6 on top make
    // 60.
    group->add(body, {.top = 6, .bottom = 1, .above = foot});
    screen.stage->addChild(group);
    // The body hangs on both the top and the foot, so its height depends on the group's and the
    // other way round. Repeated passes must settle on the same numbers and not grow or shrink step
    // by step.
    for (int i = 0; i < 3; ++i) {
        group->invalidate(Control::LAYOUT);
        group->validate();
        EXPECT_EQ(group->height(), 60);
        EXPECT_EQ(body->height(), 20);
    }
}

TEST_F(ControlTest, TheLastItemOfARowCanStandApart) {
    const auto row = make<HorizontalLayout>();
    row->setGap(5);
    row->setLastGap(40);
    // Holds the references, as items has bare pointers that own nothing.
    std::vector<Ref<DisplayObject>> parts;
    std::vector<DisplayObject*> items;
    for (int i = 0; i < 3; ++i)
        items.push_back(parts.emplace_back(make<Quad>(20, 10, 0)).get());
    // The last gap replaces the usual one before the third item: 20 + 5 + 20 + 40 + 20 = 105,
    // which puts that item at 85.
    EXPECT_EQ(row->arrange(items, {}), (Point{105, 10}));
    EXPECT_EQ(items[1]->x(), 25);
    EXPECT_EQ(items[2]->x(), 85);
}

TEST_F(ControlTest, RowsHaveAGapOfTheirOwn) {
    const auto flow = make<FlowLayout>();
    flow->setGap(5);
    flow->setRowGap(2);
    std::vector<Ref<DisplayObject>> parts;
    std::vector<DisplayObject*> items;
    for (int i = 0; i < 3; ++i)
        items.push_back(parts.emplace_back(make<Quad>(20, 10, 0)).get());
    // Two items take 20 + 5 + 20 = 45 of the 50, and a third would need 70, so it moves to a
    // second row at 10 + 2 = 12. The width returned is the 50 on offer, not the 45 in use.
    EXPECT_EQ(flow->arrange(items, {.width = 50}), (Point{50, 22}));
    EXPECT_EQ(items[1]->x(), 25);
    EXPECT_EQ(items[2]->y(), 12);
}

} // namespace
} // namespace poker
