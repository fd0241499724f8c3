#include "profile/gifts/PopupGiftsShopView.h"

#include "assets/resources/ResourceService.h"
#include "player/gifts/GiftsService.h"
#include "profile/gifts/PopupSendGiftView.h"

namespace poker::profile {

PopupGiftsShopView::PopupGiftsShopView() {
    const double width = SHP(Size{125, 100});
    setSize(width, SHP(Size{93, 80}));
    addTabPanel();
    setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
    setSidePanelWidth(0.15 * width);
    listen(popup::PopupTabPanel::TAB_CHANGE, this, [this](popup::TabEvent& event) {
        raise(ON_CATEGORY_BUTTON_TRIGGERED, std::stoi(event.tab.type));
    });

    list_ = add(make<controls::CustomList>(), FILLING);
    list_->setArrangement({.columns = COLUMNS_COUNT});
    showRows<GiftShopViewListItemRenderer>(*list_, gifts_, [this](auto& tile) {
        tile.setMaxColumnCount(COLUMNS_COUNT);
        tile.setHeight(list_->height() / ROWS_COUNT);
    });
    list_->listen(GiftShopViewListItemRenderer::TAPPED, this,
                  [this](const OfferedGift& tapped) { raise(ON_GIFT_TRIGGERED, tapped); });
}

void PopupGiftsShopView::setCategoryButtons(const std::vector<int>& categories) {
    std::vector<popup::TabItem> tabs;
    for (const int category : categories) {
        const std::string type = std::to_string(category);
        tabs.push_back({.type = type, .buttonLabelTag = "common.gifts.giftsGroups.giftsGroup" + type});
    }
    setSidePanelDataProvider(tabs);
    if (!tabs.empty()) setSidePanelSelectedIndex(0);
}

void PopupGiftsShopView::setModel(const std::vector<OfferedGift>& gifts) {
    validate(); // the tiles go by the list's height
    gifts_->reset(gifts);
    list_->scrollToBegin();
}

void PopupGiftsShopView::onStop() {
    BasePopupView::onStop();
    gifts_->removeAll();
    data = {};
}

void PopupGiftsShopViewMediator::initialize() {
    view->setTitle(phrase(view->data.user ? "popups.giftsMarketPopup.caption"
                                          : "popups.giftsMarketPopup.captionAllPlayers"));
    view->listen(PopupGiftsShopView::ON_CATEGORY_BUTTON_TRIGGERED, this,
                 &PopupGiftsShopViewMediator::showCategory);
    view->listen(PopupGiftsShopView::ON_GIFT_TRIGGERED, this,
                 [this](const OfferedGift& tapped) { choose(tapped.gift); });
    const std::vector<int> categories = catalogue->validGiftsCategory();
    view->setCategoryButtons(categories);
    if (!categories.empty()) showCategory(categories.front());
}

void PopupGiftsShopViewMediator::showCategory(int category) {
    std::vector<OfferedGift> gifts;
    for (const auto& gift : catalogue->getGiftsByCategory(category))
        gifts.push_back({gift, resources->getAverageGiftURL(std::string(gift->iconUrl))});
    view->setModel(gifts);
}

// The shop stays open below.
void PopupGiftsShopViewMediator::choose(const Ref<player::GiftItemModel>& gift) {
    if (view->data.user) {
        popups->showPopup<PopupSendGiftView>({.gift = gift, .user = view->data.user});
    } else {
        popups->showPopup<PopupSendGiftsView>({.gift = gift});
    }
}

} // namespace poker::profile
