/*
 * Drives a window whose side tabs each stand for a page, and checks when pages are built, started
 * and stopped, where they lie beside the tabs, and which events a tab sends. The pages write their
 * construction, start and stop into one shared string, so a test can compare the whole order of
 * calls at once. The last test puts a mediator in between, which supplies the page's data when a
 * tab is tapped. Texts and positions are read after a frame has been drawn.
 */
#include <gtest/gtest.h>

#include "controls/Buttons.h"
#include "foundation/locale/LocaleUtil.h"
#include "mvc/Context.h"
#include "popup/CloseViewManager.h"
#include "popup/MultiViewMediator.h"
#include "support/TestScreen.h"

using namespace poker;
using namespace poker::controls;
using namespace poker::popup;

namespace {

// Global because the window makes the pages itself and a test can't hand them a log. It outlives
// each test, so the fixture's constructor empties it.
std::string calls;

struct Player {
    std::string name = "nobody";
};

// The number makes separate page types and marks their entries: "+1" for built, " start1:Ann" for
// started with Ann's data, " stop1" for stopped.
template <int id>
struct PlayerView : PageWith<Player> {
    PlayerView() { calls += "+" + std::to_string(id); }
    void onStart() override {
        // Reads data at the start, so the entry proves that the window had set it before calling
        // onStart().
        calls += " start" + std::to_string(id) + ":" + data.name;
        // Only the first page sets a caption, so an "online" that is still seen under another page
        // must be left over from this one.
        if (id == 1) setHeaderLineText("online");
    }
    void onStop() override {
        PageWith::onStop();
        calls += " stop" + std::to_string(id);
    }
};
using Profile = PlayerView<1>;
using Gifts = PlayerView<2>;
struct Rules : BaseView {};

struct ProfileWindow : PopupMultiView<Player> {
    ProfileWindow() {
        setSize(400, 300);
        setBorder(2);
        setViewPadding(10);
        setSidePanelWidth(60);
        setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
        setSidePanelDataProvider({page<Profile>({.type = "profile", .title = "Profile"}),
                                  page<Gifts>({.type = "gifts"}),
                                  page<Rules>({.type = "rules", .title = "Rules"})});
    }
    using PopupMultiView::removeSidePanelTab;
    using PopupMultiView::tabPanel;
};
// A page without data of its own fits a window of Player. A page that needs a Player fits neither
// a window without data nor one of int.
static_assert(PageFor<Rules, Player> && !PageFor<Profile, NoData> && !PageFor<Profile, int>);

struct TabbedWindow : testing::Test {
    TabbedWindow() {
        TabBar::style("theme_style_name_popup_tab_bar", [](TabBar& bar) {
            bar.setVertical(true);
            bar.setButtonFactory([] { return make<TabBarToggleButton>(); });
            bar.setButtonInitializer([](Button& tab, const Any& item) {
                dynamic_cast<TabBarToggleButton&>(tab).setTabIcon(item.get<TabItem>().tabIcon);
            });
        });
        calls.clear();
        screen.stage->addChild(window);
        screen.frame();
    }
    template <class T>
    T& only() {
        return *seen<T>(*window).at(0);
    }
    void tap(int tab) { screen.tap(*only<TabBar>().buttonAt(static_cast<std::size_t>(tab))); }
    // Each text is followed by a bar, so the match must reach the end of a text: "online" isn't
    // found in "online now|".
    bool shows(const std::string& text) { return seenTexts(*window).find(text + "|") != std::string::npos; }
    TestScreen screen;
    Ref<ProfileWindow> window = make<ProfileWindow>();
};

TEST_F(TabbedWindow, buildsAPageWhenItIsFirstShownAndKeepsIt) {
    window->showFirstView({"Ann"});
    EXPECT_EQ(calls, "+1 start1:Ann");
    window->showEmptyContent("Nothing");
    window->showViewByType("gifts", {"Ann"});
    screen.frame();
    // The second page is built only now, and before the first one stops. The first stops before
    // the second starts.
    EXPECT_EQ(calls, "+1 start1:Ann+2 stop1 start2:Ann");
    EXPECT_TRUE(shows("Profile")); // gifts have no title
    // The message belonged to the page that was left, so it goes with it.
    EXPECT_FALSE(shows("Nothing"));
    EXPECT_EQ(window->tabPanel().selectedItem()->type, "gifts");

    calls.clear();
    window->showViewByType("gifts", {"Bob"}); // the same page only hears of Bob
    EXPECT_EQ(only<Gifts>().data.name, "Bob");
    // No stop and no start: the page already shown just gets the new data.
    EXPECT_EQ(calls, "");
    EXPECT_THROW(window->showViewByType("friends"), ArgumentError);
    // The three pages have the indexes 0 to 2, so 3 is the first one out of range.
    EXPECT_THROW(window->showViewByIndex(3), ArgumentError);
    EXPECT_TRUE(window->compareCurrentView<Gifts>());

    window->showViewByType("profile", {"Bob"});
    screen.frame();
    EXPECT_TRUE(shows("online"));
    window->onStop();
    calls.clear();
    window->showViewByType("gifts", {"Eve"});
    screen.frame();
    // There is no "+2", since the page was kept, and no " stop1", since window->onStop() had
    // already stopped that page before the log was emptied.
    EXPECT_EQ(calls, " start2:Eve");
    EXPECT_FALSE(shows("online")); // Bob was
}

TEST_F(TabbedWindow, standsBesideItsTabs) {
    window->showFirstView();
    const auto check = [&] {
        screen.frame();
        // The tabs reach up to the border, at 398 and 298 in a window of 400 by 300. The page
        // keeps 12 from the left and bottom edges and 10 from the tabs.
        const Rectangle tabs = window->tabPanel().boundsIn(*window);
        EXPECT_EQ(tabs.right(), window->width() - 2);
        EXPECT_EQ(tabs.bottom(), window->height() - 2);
        EXPECT_EQ(only<TabBar>().height(), tabs.height);
        const Rectangle page = only<Profile>().boundsIn(*window);
        EXPECT_EQ(page.x, 12);
        EXPECT_EQ(page.right(), tabs.x - 10);
        EXPECT_EQ(page.bottom(), window->height() - 12);
    };
    check();
    // The same checks at another size show that the layout follows the window and isn't fixed at
    // its first measure.
    window->setSize(500, 350);
    check();
    EXPECT_THROW(window->setTabPanelVerticalAlign(VerticalAlign::BOTTOM), ArgumentError);
}

TEST_F(TabbedWindow, aChosenTabTellsItsTypeAndThenTheChange) {
    std::string told;
    // The type of a tab is itself the name of an event, so a listener can wait for one tab alone.
    constexpr EventName<TabEvent> GIFTS{"gifts"};
    window->listen(GIFTS, unowned([&](TabEvent&) { told += "gifts "; }));
    window->listen(PopupTabPanel::TAB_CHANGE,
                   unowned([&](TabEvent& event) { told += "to " + event.tab.type + ";"; }));
    tap(1);
    EXPECT_EQ(told, "gifts to gifts;");
    // A selection made by code is silent, as the unchanged string shows further down.
    window->setSidePanelSelectedIndex(2);
    window->addSidePanelTab({.type = "gifts"}); // there is one
    EXPECT_EQ(window->tabPanel().getItemByIndex(3), nullptr);
    EXPECT_EQ(told, "gifts to gifts;");
    // The chosen tab itself is removed here. The choice falls to gifts, and unlike the selection
    // by index this change is told.
    window->removeSidePanelTab("rules");
    EXPECT_EQ(told, "gifts to gifts;gifts to gifts;"); // which has taken its place

    // While the panel is disabled, taps leave the choice as it was.
    window->setTabPanelEnabled(false);
    tap(0);
    EXPECT_EQ(window->tabPanel().selectedItem()->type, "gifts");
    window->setTabPanelEnabled(true);
    tap(0);
    EXPECT_EQ(window->tabPanel().selectedItem()->type, "profile");
}

TEST_F(TabbedWindow, aBadgeStaysWithItsTab) {
    const auto badge = make<Quad>(15, 15);
    int gifts = 0;
    constexpr EventName<DataEvent> GIFT{"gift"};
    const auto server = make<EventDispatcher>();
    // Bound to the badge. The badge must come through the rebuilding of the tabs with this
    // listener intact, so one GIFT counts exactly once.
    server->listen(GIFT, badge.get(), [&] { ++gifts; });
    window->addIconByTab("gifts", badge);
    screen.frame();
    window->addSidePanelTabAt({.type = "sale"}, 0);
    screen.frame();
    // The badge goes by the tab's type and not its place: with "sale" put in front, gifts moves
    // from index 1 to 2.
    EXPECT_EQ(badge->parent(), only<TabBar>().buttonAt(2));
    server->raise(GIFT);
    EXPECT_EQ(gifts, 1);
    window->removeIconByTab("gifts");
    screen.frame();
    EXPECT_FALSE(badge->stage());
    EXPECT_THROW(window->addIconByTab("friends", badge), ArgumentError);
}

struct ProfileMediator final : MultiViewMediator<ProfileWindow> {
    // Supplies the data for the page that a chosen tab brings up, so the window's Gifts page ends
    // up with Ann.
    Player pageData() override { return {"Ann"}; }
};

TEST_F(TabbedWindow, itsMediatorShowsThePageOfTheChosenTab) {
    Context context;
    Injector& injector = context.injector();
    // The mappings stand before create(), because the injector can give the mediator only what it
    // already knows.
    injector.map<ProfileWindow>().toValue(window);
    injector.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
    injector.map<popup::CloseViewManager>().toValue(make<popup::CloseViewManager>(*screen.native));
    injector.map<PopupManager>().toValue(injector.create<PopupManager>());
    const auto mediator = injector.create<ProfileMediator>();
    mediator->initialize();
    tap(1);
    ASSERT_TRUE(window->compareCurrentView<Gifts>());
    EXPECT_EQ(only<Gifts>().data.name, "Ann");
}

} // namespace
