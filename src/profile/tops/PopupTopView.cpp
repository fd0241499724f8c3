/*
 * Shows a ranking of players chosen with two selectors: a side tab gives the kind and a bar at the
 * top the period. A change of either raises CHANGE_TOP_TYPE, on which the mediator empties the
 * list, shows the loading bar and asks the service for the type that both selectors add up to. The
 * answer then becomes the rows, or a failure becomes a text in their place. The mediator also
 * loads once by itself when it starts, for the selection that the constructor has made.
 */
#include "profile/tops/PopupTopView.h"

#include "profile/window/ProfilePage.h"

namespace poker::profile {

using player::UserTopService;

namespace {

const struct {
    int type; // of its first period
    popup::TabItem tab;
} KINDS[] = {
    {UserTopService::CHIPS_DAY,
     {.type = "top_chips",
      .defaultIconTexture = "button_icon_top_chips",
      .buttonLabelTag = "popups.topDate.chips"}},
    {UserTopService::RESPECTS_DAY,
     {.type = "top_respects",
      .defaultIconTexture = "button_icon_respect",
      .buttonLabelTag = "popups.topDate.respects"}},
};

} // namespace

PopupTopView::PopupTopView() {
    constexpr double ROW_HEIGHT = 21;
    constexpr int MONTH = 2;
    setSize(SHP(Size{116, 90}), SHP(Size{90, 80}));
    addTabPanel();
    setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
    setSidePanelDataProvider({KINDS[0].tab, KINDS[1].tab});
    listen(popup::PopupTabPanel::TAB_CHANGE, this, [this] { raise(CHANGE_TOP_TYPE); });

    const auto periods = make<ListCollection>();
    for (const char* period :
         {"popups.topDate.top0", "popups.topDate.top1", "popups.topDate.top2", "popups.topDate.top3"})
        periods->add(ButtonItem{.label = phrase(period)});
    add(periods_, {.left = 0, .right = 0, .top = 0});
    periods_->setDataProvider(periods);
    // Selected before the listener is attached, so building the view asks for no ranking; the
    // mediator's first load() does that.
    periods_->setSelectedIndex(MONTH);
    periods_->listen(ControlEvent::CHANGE, this, [this] { raise(CHANGE_TOP_TYPE); });
    excludeFromHidden(periods_);

    add(list_, {.left = 0, .right = 0, .top = DEFAULT_INDENT, .below = periods_, .bottom = 0});
    list_->setArrangement({.gap = DEFAULT_INDENT});
    list_->setSelectable(false);
    showRows<TopViewListItemRenderer>(*list_, places_, [](auto& row) { row.setHeight(SHP(ROW_HEIGHT)); });
}

int PopupTopView::currentKind() const {
    return KINDS[tabPanel().selectedIndex()].type;
}
int PopupTopView::currentTopType() const {
    // Works as long as a kind's four periods are numbered without gaps, in the order of the
    // labels: the month, index 2, of chips is CHIPS_DAY + 2.
    return currentKind() + periods_->selectedIndex();
}

void PopupTopView::setModel(const player::TopUsers& users) {
    std::vector<TopPlace> places;
    // Rows get the kind without the period, because they use the number to pick a currency.
    for (const auto& user : users)
        places.push_back({user, currentKind()});
    places_->reset(places);
    list_->scrollToBegin();
}

void PopupTopView::clearUsersTop() {
    places_->removeAll();
    list_->scrollToBegin();
}

void PopupTopView::onStop() {
    clearUsersTop();
    BasePopupView::onStop();
}

void PopupTopViewMediator::initialize() {
    view->setTitle(phrase("popups.topDate.caption"));
    controls::provideRows<TopViewListItemRendererDataProvider>(view->list(), *injector);
    view->listen(PopupTopView::CHANGE_TOP_TYPE, this, &PopupTopViewMediator::load);
    load();
}

void PopupTopViewMediator::load() {
    // Both callbacks below are bound to this subject, so it is renewed before a request, lest the
    // answer for an earlier tab fill the list.
    ranking_.renew();
    view->clearUsersTop();
    view->hideEmptyContent();
    view->setShowLoadingBar(true);
    tops->getTopData(view->currentTopType())
        .then(ranking_.bind([this](const player::TopUsers& users) {
            view->setShowLoadingBar(false);
            view->setModel(users);
        }),
              ranking_.bind([this](const Ref<Error>&) {
                  view->setShowLoadingBar(false);
                  view->showEmptyContent(phrase("popups.loadError"));
              }));
}

} // namespace poker::profile
