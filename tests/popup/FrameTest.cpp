/*
 * Lays out a popup window with a header and checks where its content lands, what takes the
 * content's place while it waits or is empty, and how a page or the exit button reaches the
 * window. The fixture puts one window with two quads on a test stage and draws a frame before each
 * test. Changes to the window are drawn by screen.frame() or validate(), so the tests run one of
 * these between a change and the checks of what it did.
 */
#include <gtest/gtest.h>

#include "controls/LoadingBar.h"
#include "kit/Label.h"
#include "popup/frame/BaseView.h"
#include "support/PlainPictures.h"
#include "support/TestScreen.h"

using namespace poker;
using namespace poker::controls;
using namespace poker::popup;

namespace {

// Border and view padding add up to the 12 in the checks: content starts at x = 12, and the main
// panel is 400 - 2 * 12 = 376 wide.
struct Window : BasePopupView {
    Window() {
        setSize(400, 300);
        setBorder(2);
        setViewPadding(10);
    }
};

// Searches direct children only, in their order, and takes a subclass of T as well. Null means
// there is none, so the result also serves as a yes or no.
template <class T>
T* childOf(const DisplayContainer& parent) {
    for (std::size_t i = 0; i < parent.numChildren(); ++i) {
        if (auto* found = dynamic_cast<T*>(parent.childAt(i))) return found;
    }
    return nullptr;
}

struct Frame : testing::Test {
    Frame() {
        addPlainPictures();
        // With the border of 2 the header ends at 42, which is where the 42 + 10 in the checks
        // comes from.
        HeaderPanel::style([](HeaderPanel& header) { header.setHeight(40); });
        window->add(filter);
        window->add(list);
        screen.stage->addChild(window);
        screen.frame();
    }
    // Declared first, so it is made before the window and the quads and destroyed after them.
    TestScreen screen;
    Ref<Window> window = make<Window>();
    Ref<Quad> filter = make<Quad>(20, 20);
    Ref<Quad> list = make<Quad>(20, 20);
};

TEST_F(Frame, placesItsContentUnderTheHeader) {
    EXPECT_EQ(window->mainPanelWidth(), 400 - 2 * 12);
    EXPECT_EQ(list->boundsIn(*window).x, 12);
    const double top = list->boundsIn(*window).y;
    EXPECT_GT(top, 42 + 10);
    // The empty text comes second to show that the caption's room is given back: y must no longer
    // exceed top.
    for (const bool hasCaption : {true, false}) {
        window->setHeaderLineText(hasCaption ? "Online" : "");
        screen.frame();
        EXPECT_EQ(list->boundsIn(*window).y > top, hasCaption) << "it stands below the caption";
    }
}

// Whatever has failed is told once; the window goes on.
TEST_F(Frame, isDrawnAfterAFirstTimeThatFailed) {
    const auto late = make<Window>();
    // std::exchange returns the old flag, so the first call throws and leaves true behind, and the
    // second call makes the line.
    late->setCustomHeaderLineFactory([isThere = false]() mutable {
        if (!std::exchange(isThere, true)) throw Error("No picture");
        return make<HeaderLine>();
    });
    late->add(list);
    EXPECT_THROW(late->validate(), Error);
    late->setTitle("Prizes");
    late->validate();
    EXPECT_TRUE(childOf<HeaderLine>(*late));
    EXPECT_GT(list->boundsIn(*late).y, 42 + 10);
}

TEST_F(Frame, showsAWaitBeforeAMessageBeforeTheContent) {
    window->excludeFromHidden(filter);
    window->setShowLoadingBar(true);
    // Bar and message are wanted at once, so the first checks tell which one wins. The message
    // isn't lost: it appears as soon as the bar is off.
    window->showEmptyContent("Nobody here");
    screen.frame();
    EXPECT_TRUE(childOf<LoadingBar>(*window));
    EXPECT_FALSE(childOf<Label>(*window));
    EXPECT_TRUE(filter->visible());
    EXPECT_FALSE(list->visible());
    window->setShowLoadingBar(false);
    screen.frame();
    EXPECT_FALSE(childOf<LoadingBar>(*window));
    ASSERT_TRUE(childOf<Label>(*window));
    EXPECT_EQ(childOf<Label>(*window)->text(), "Nobody here");
    EXPECT_FALSE(list->visible());
    window->hideEmptyContent();
    screen.frame();
    EXPECT_FALSE(childOf<Label>(*window));
    EXPECT_TRUE(list->visible());
}

TEST_F(Frame, itsPagesSpeakThroughItAndLeaveNoTrace) {
    const auto page = make<BaseView>();
    // Without a window to pass the call on to, the page throws.
    EXPECT_THROW(page->hideEmptyContent(), Error);
    page->setBasePopupView(*window);
    const auto items = make<ListCollection>();
    page->checkEmptyContent(items.get(), "No gifts");
    page->setShowLoadingBar(true);
    // Stopping takes back the page's loading bar. Were it still on, it would keep the message from
    // showing, and the next check would find no Label.
    page->onStop();
    screen.frame();
    EXPECT_TRUE(childOf<Label>(*window));
    items->add("Rose");
    page->checkEmptyContent(items.get(), "No gifts");
    screen.frame();
    EXPECT_FALSE(childOf<Label>(*window));
}

TEST_F(Frame, theExitButtonTellsTheWindow) {
    int closes = 0;
    window->listen(HeaderEvent::CLOSE, unowned([&] { ++closes; }));
    const auto* header = childOf<HeaderPanel>(*window);
    Button* exit = childOf<Button>(*header);
    exit->setSize(20, 20);
    screen.frame();
    screen.tap(*exit);
    EXPECT_EQ(closes, 1);
    // A simple window no longer answers at its exit button, so the count stays at 1.
    window->setSimple(true);
    screen.frame();
    screen.tap(*exit);
    EXPECT_EQ(closes, 1);
}

} // namespace
