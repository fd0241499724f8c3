/*
 * Makes one page for each entry of TEXTS, with a large window of icon tabs beside a small one of
 * word tabs. build() ties each tab to a view class through TabbedWindow::page. When a tab is
 * chosen, the window takes the tab's type, shows the view that belongs to it and passes the
 * player's name along, from which FriendsView makes its header and a hundred rows.
 */
#include "Pages.h"
#include "controls/Lists.h"
#include "controls/View.h"
#include "kit/Label.h"
#include "popup/frame/PopupMultiView.h"

// Windows with tabs. Their first page shows; in a window, the others do too.
namespace poker::gallery {

namespace {

using namespace controls;
using namespace popup;

struct Player {
    std::string name;
};

class NameRow final : public Styled<NameRow, ExtendedLayoutGroupListItemRenderer> {
    void initialize() override {
        auto row = make<HorizontalLayout>();
        row->setPadding(8);
        setLayout(row);
        addChild(name_);
    }
    void commitData() override { name_->setText(data().text()); }
    Ref<Label> name_ = make<Label>();
};

class FriendsView final : public PageWith<Player> {
    void initialize() override {
        names_->setRowFactory([] { return make<NameRow>(); });
        add(names_, FILLING);
    }
    void onStart() override {
        setHeaderLineText(data.name);
        std::vector<Any> names;
        // Counting starts at 1, so the player "Player" gives rows from "Player 1" to "Player 100".
        for (int i = 1; i <= 100; ++i)
            names.emplace_back(data.name + " " + std::to_string(i));
        names_->setDataProvider(make<ListCollection>(names));
    }
    Ref<CustomList> names_ = make<CustomList>();
};

class EmptyView final : public BaseView {
    void onStart() override { showEmptyContent("Nobody has sent a gift yet. Подарков пока нет."); }
};

class WaitingView final : public BaseView {
    void onStart() override { setShowLoadingBar(true); }
};

class TabbedWindow final : public PopupMultiView<Player> {
public:
    TabbedWindow(double width, double height, const std::string& player, const std::vector<TabItem>& tabs) {
        setSize(SHP(width), SHP(height));
        setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
        setSidePanelDataProvider(tabs);
        // The name is captured by copy: the parameter is a reference that may be gone when a tab
        // is chosen, after the constructor has ended.
        listen(PopupTabPanel::TAB_CHANGE, this,
               [this, player](TabEvent& event) { showViewByType(event.tab.type, {player}); });
        showFirstView({player});
    }
};

// All that there is to read, in one language.
struct Texts {
    const char* language;
    const char* player;
    // These strings serve as tab types too, so the four in one array must differ from each other.
    const char* icons[4]; // titles
    const char* labels[4];
};
constexpr Texts TEXTS[] = {
    {"en",
     "Player",
     {"Friends", "Gifts", "Achievements", "Collections"},
     {"About the game", "Texas hold'em", "Combinations", "Sit-and-go tourneys"}},
    {"ru",
     "Игрок",
     {"Друзья", "Подарки", "Достижения", "Коллекции"},
     {"Об игре", "Техасский холдем", "Комбинации", "Турниры сит-энд-гоу"}},
};

Ref<DisplayObject> build(const Texts& texts) {
    // Row i goes with icons[i] and labels[i]: row 1 puts EmptyView behind both "Gifts" and "Texas
    // hold'em".
    constexpr struct {
        TabItem (*page)(TabItem tab);
        const char* picture;
    } TABS[] = {{TabbedWindow::page<FriendsView>, "button_icon_friends"},
                {TabbedWindow::page<EmptyView>, "button_icon_gifts"},
                {TabbedWindow::page<WaitingView>, "button_icon_achievements"},
                {TabbedWindow::page<FriendsView>, "button_icon_collections"}};
    std::vector<TabItem> icons;
    std::vector<TabItem> labels;
    for (int i = 0; i < 4; ++i) {
        const auto& [page, picture] = TABS[i];
        icons.push_back(
            page({.type = texts.icons[i], .title = texts.icons[i], .defaultIconTexture = picture}));
        labels.push_back(
            page({.type = texts.labels[i], .title = texts.labels[i], .buttonLabel = texts.labels[i]}));
    }
    auto all = make<DisplayContainer>();
    auto large = make<TabbedWindow>(110, 93, texts.player, icons);
    auto badge = picture("icon_new_notifications");
    badge->moveTo(46, 8);
    // The tab is looked up by its type, so this must be the same string that was given as .type
    // above: "Gifts" or "Подарки".
    large->addIconByTab(texts.icons[1], badge);
    large->moveTo(8, 13);
    all->addChild(large);
    auto small = make<TabbedWindow>(60, 70, texts.player, labels);
    small->moveTo(440, 13);
    all->addChild(small);
    return all;
}

} // namespace

std::vector<Page> tabPages() {
    std::vector<Page> all;
    // The lambda keeps a reference to an element of TEXTS, which lasts as long as the program; a
    // copy made by the loop would be gone when the page is built.
    for (const Texts& texts : TEXTS)
        all.push_back({"tabs-" + std::string(texts.language), [&texts](GpuStage&) { return build(texts); }});
    return all;
}

} // namespace poker::gallery
