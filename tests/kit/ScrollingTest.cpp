#include <gmock/gmock.h>

#include "display/Image.h"
#include "kit/ListControl.h"
#include "support/TestScreen.h"

namespace poker {
namespace {

using testing::ElementsAre;

class Tile final : public Styled<Tile, ListItemRenderer> {
public:
    Tile() { setSize(40, 40); }
};

class ScrollingTest : public testing::Test {
protected:
    void fill(int count, const ListArrangement& arrangement) {
        list->setRowFactory([] { return make<Tile>(); });
        list->setArrangement(arrangement);
        list->setDataProvider(make<ListCollection>(std::vector<Any>(static_cast<std::size_t>(count), 1)));
        for (const EventName<ControlEvent>& name :
             {Scroller::SCROLL_START, ControlEvent::SCROLL_COMPLETE, Scroller::BOTTOM_PULL_ACTIVATED}) {
            list->listen(name, unowned([this](ControlEvent& event) { events.emplace_back(event.type()); }));
        }
        screen.stage->addChild(list);
        screen.frame();
    }
    std::vector<std::string> take() { return std::exchange(events, {}); }

    TestScreen screen;
    Ref<ListControl> list = make<ListControl>();
    std::vector<std::string> events;
};

// Five tiles to a page that is narrower than the list; the third page is a short one.
TEST_F(ScrollingTest, PagesAreAsWideAsTheyAreSetAndTheLastOneMayBeShort) {
    list->setSize(235, 40);
    list->setPageWidth(225);
    list->setSnapToPages(true);
    fill(12, {.isHorizontal = true, .gap = 5, .paddingRight = 5, .paddingLeft = 10});
    std::vector<double> places;
    for (int i = 0; i < 3; ++i) {
        screen.drag({200, 20}, {60, 20});
        screen.pass(1000);
        places.push_back(list->horizontalScrollPosition());
    }
    EXPECT_THAT(places, ElementsAre(225, 315, 315));

    places.clear();
    for (const double steps : {1., 1., 1., -1.}) {
        screen.touches.wheel({50, 20}, steps);
        screen.pass(1000);
        places.push_back(list->horizontalScrollPosition());
    }
    EXPECT_THAT(places, ElementsAre(225, 0, 0, 225)) << "a page with each turn of the wheel";
    screen.touches.wheel({50, 20}, 1);
    screen.touches.wheel({50, 20}, -1);
    screen.touches.wheel({50, 20}, -1);
    screen.pass(1000);
    screen.touches.wheel({50, 20}, 0); // sideways
    screen.pass(1000);
    EXPECT_EQ(list->horizontalScrollPosition(), 315) << "also with quick ones";
}

TEST_F(ScrollingTest, EveryMovementIsToldFromItsStartToItsEnd) {
    list->setSize(100, 100);
    fill(50, {});
    screen.touches.press(1, {50, 80});
    for (const double y : {60., 30., 10.}) {
        screen.loop.advance(16);
        screen.touches.move(1, {50, y});
    }
    EXPECT_THAT(take(), ElementsAre("scrollStart"));
    screen.touches.release(1, {50, 10});
    screen.pass(100);
    EXPECT_TRUE(list->isScrolling()) << "it runs on";
    screen.tapAt({50, 50});
    screen.pass(100);
    EXPECT_FALSE(list->isScrolling()) << "the finger held it";
    EXPECT_THAT(take(), ElementsAre("scrollComplete"));

    // What leaves the stage under the finger never hears of its end.
    screen.touches.press(1, {50, 80});
    screen.touches.move(1, {50, 20});
    list->removeFromParent();
    screen.touches.release(1, {50, 20});
    screen.stage->addChild(list);
    screen.frame();
    EXPECT_FALSE(list->isScrolling());
    const double before = list->verticalScrollPosition();
    screen.drag({50, 80}, {50, 20});
    EXPECT_GT(list->verticalScrollPosition(), before);
}

TEST_F(ScrollingTest, APullBeyondTheEndActivatesTheViewThatWaitsThere) {
    list->setSize(100, 100);
    auto view = make<Quad>(20, 20, 0);
    list->setBottomPullView(view);
    fill(2, {}); // fewer than fit
    double share = 0;
    list->listen(Scroller::BOTTOM_PULL, unowned([&](double pulled) { share = pulled; }));
    screen.drag({50, 90}, {50, 60});
    screen.pass(1000);
    EXPECT_GT(share, 0);
    EXPECT_LT(share, 1);
    EXPECT_THAT(take(), ElementsAre("scrollStart", "scrollComplete"));
    EXPECT_EQ(list->verticalScrollPosition(), 0);

    screen.drag({50, 90}, {50, 5});
    screen.pass(1000);
    EXPECT_THAT(take(), testing::Contains("bottomPullActivated"));
    EXPECT_EQ(view->boundsIn(*screen.stage).bottom(), 100) << "it stays in sight";
    list->setBottomPullActive(false);
    screen.pass(1000);
    EXPECT_EQ(list->verticalScrollPosition(), 0);

    fill(10, {});
    list->scrollToEnd();
    const double end = list->verticalScrollPosition();
    screen.drag({50, 90}, {50, 5});
    screen.pass(100);
    list->setBottomPullActive(false);
    for (int i = 0; i < 10; ++i)
        list->dataProvider()->add(i);
    screen.pass(1000);
    EXPECT_EQ(list->verticalScrollPosition(), end) << "what has come lies below";

    list->scrollToEnd();
    take();
    screen.touches.wheel({50, 50}, 1);
    screen.touches.wheel({50, 50}, -1);
    EXPECT_THAT(take(), testing::Not(testing::Contains("bottomPullActivated")));
    screen.touches.wheel({50, 50}, -1);
    EXPECT_THAT(take(), testing::Contains("bottomPullActivated"));
}

TEST_F(ScrollingTest, SeveralSelectedRowsLoseOnlyWhatIsRemoved) {
    list->setSize(100, 200);
    list->setMultiple(true);
    fill(5, {});
    list->setSelectedIndices({0, 3});
    int changes = 0;
    list->listen(ControlEvent::CHANGE, unowned([&] { ++changes; }));
    list->dataProvider()->removeAt(0);
    EXPECT_EQ(list->selectedIndex(), 2);
    EXPECT_THAT(list->selectedIndices(), ElementsAre(2));
    EXPECT_EQ(changes, 1);
}

// As high as its item says.
class Message final : public Styled<Message, ListItemRenderer> {
public:
    static inline int commits = 0;

private:
    void initialize() override {
        face_ = make<Quad>(10, 10);
        addChild(face_);
    }
    void commitData() override {
        ++commits;
        setHeight(data().number());
        face_->dispose();
        initialize();
    }
    Ref<Quad> face_;
};

TEST_F(ScrollingTest, TheEndIsMeasuredAndWhatIsInSightStaysWhenOthersCome) {
    std::vector<Any> heights(50, 20);
    heights.insert(heights.end(), 10, 60);
    const auto data = make<ListCollection>(heights);
    list->setRowFactory([] { return make<Message>(); });
    list->setDataProvider(data);
    list->setSize(100, 100);
    screen.stage->addChild(list);
    screen.frame();
    const auto endOf = [&](int row) {
        return list->rowAt(row) ? list->rowAt(row)->boundsIn(*screen.stage).bottom() : NAN;
    };
    list->scrollToEnd();
    screen.frame();
    EXPECT_EQ(endOf(59), 100);
    data->add(80);
    screen.frame();
    EXPECT_EQ(endOf(59), 100);
    list->scrollToEnd(0.5);
    screen.pass(600);
    EXPECT_EQ(endOf(60), 100);

    Message::commits = 0;
    data->updateAt(60);
    screen.frame();
    EXPECT_EQ(Message::commits, 1) << "the others have not changed";
}

TEST_F(ScrollingTest, AFingerWhoseTargetWentAwayIsLetGo) {
    const auto data = make<ListCollection>(std::vector<Any>(50, 20));
    list->setRowFactory([] { return make<Message>(); });
    list->setDataProvider(data);
    list->setSize(100, 100);
    screen.stage->addChild(list);
    screen.frame();
    screen.touches.press(2, {5, 5});
    data->updateAt(0);
    screen.frame();
    screen.touches.release(2, {5, 5});
    screen.drag({50, 80}, {50, 20});
    EXPECT_GT(list->verticalScrollPosition(), 0);
}

} // namespace
} // namespace poker
