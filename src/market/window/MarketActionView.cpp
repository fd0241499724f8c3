#include "market/window/MarketActionView.h"

#include <algorithm>

#include "assets/AssetUtil.h"
#include "controls/TimerView.h"
#include "controls/View.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/view/ViewUtil.h"
#include "market/MarketEvent.h"
#include "profile/CurrencyContainer.h"

namespace poker::market {

using foundation::ScaleMode;
using foundation::ViewUtil;

namespace {

struct Content {
    int currency;
    const char* icon;
    const char* phrase;
};
constexpr Content CONTENTS[] = {
    {ProductCurrencyType::CHIPS, "marketPopup_chipsIcon", "common.currencies.chipsPlural"},
    {ProductCurrencyType::COINS, "ActionStackCoins", "common.currencies.coinsPlural"},
    {ProductCurrencyType::VIP, "VIP_icon", "popups.market.action.daysVip"},
};
constexpr assets::Size CONTENT_ICON{48, 40};
constexpr assets::Size CONTENT_FONT{20, 16};

} // namespace

MarketActionView::MarketActionView() {
    picture_ = add(picture("Sale forShopSale"));

    auto countdown = add(Column{.gap = GAP, .horizontal = HorizontalAlign::CENTER},
                         {.left = SMALL_INDENT, .bottom = DEFAULT_INDENT});
    countdown->add(
        make<Label>(phrase("popups.market.action.timerHead"), "style_label_myriad_pro_semi_bold_tiny"));
    timer_ = countdown->add(make<controls::TimerView>(), {.width = 130, .height = 26});
    timer_->setLabelsStyleName("style_label_myriad_pro_semi_bold_medium");
    buy_ = add(make<Button>("", "theme_style_name_button_action_green"),
               {.right = SMALL_INDENT, .middle = 0, .middleOf = countdown});
    buy_->setCountsOnce();
    buy_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_BUY_TRIGGERED); });

    lowerRay_ =
        add(picture("RayCyanBig"), {.left = 0, .right = 0, .bottom = DEFAULT_INDENT, .above = countdown});
    oldPrice_ = add(make<CrossLineLabel>("", "theme_style_name_action_cross_line_label"));
    contents_ = add(Row{.gap = 5, .horizontal = HorizontalAlign::CENTER});
    upperRay_ = add(picture("RayCyanBig"), {.left = 0, .right = 0, .bottom = GAP, .above = contents_});
    setOldPrice();
}

void MarketActionView::setTimeUTC(double milliseconds) {
    timer_->setTimeUTC(milliseconds);
}

void MarketActionView::setOldPrice(const std::string& price) {
    oldPrice_->setText(price);
    oldPrice_->setVisible(!price.empty());
    oldPrice_->setPlace({.center = 0, .bottom = GAP, .above = lowerRay_});
    const Ref<DisplayObject> below = price.empty() ? Ref<DisplayObject>(lowerRay_) : oldPrice_;
    contents_->setPlace({.center = 0, .bottom = GAP, .above = below});
}

void MarketActionView::addCurrencyToContent(int currencyId, double amount) {
    const auto* content = std::ranges::find(CONTENTS, currencyId, &Content::currency);
    if (content == std::end(CONTENTS)) throw Error("Invalid currency id: " + std::to_string(currencyId));
    if (contents_->numChildren() > 0)
        contents_->add(make<Label>("+", "style_label_myriad_pro_semi_bold_big"));
    auto item = contents_->add(make<profile::CurrencyContainer>());
    item->setIconTexture(assets::AssetUtil::getInstance()->getTexture(content->icon));
    item->setDefaultIconSize(CONTENT_ICON);
    item->setGap(GAP);
    item->setFontStylesSize(CONTENT_FONT);
    item->setText(foundation::NumberFormatter::format(amount));
    item->setHasAdditionalLabel(true);
    item->setAdditionalText(phrase(content->phrase, amount));
}

void MarketActionView::cleanMarketData() {
    setCurrentPrice("");
    setOldPrice();
    while (contents_->numChildren() > 0)
        contents_->childAt(0)->dispose();
}

// The picture takes what the others leave.
void MarketActionView::draw() {
    BaseView::draw();
    ViewUtil::scale(*picture_, width(), upperRay_->y(), ScaleMode::PROPORTIONAL_INSIDE);
    picture_->moveTo((width() - picture_->width()) / 2, (upperRay_->y() - picture_->height()) / 2);
}

void MarketActionViewMediator::onStarted() {
    const auto sale = market->filterOneProduct(MarketProducts::byType({MarketOfferType::BENEFIT}));
    if (!sale) return bus->raise(MarketEvent::ON_BUY_CHIPS); // it has just ended
    view->listen(MarketActionView::ON_BUTTON_BUY_TRIGGERED, this, [this, sale] { buy(sale); });
    const auto showPurchase = [this] { view->setButtonEnabled(!market->isBuying); };
    market->isBuying.changed.add(bind(this, showPurchase));
    showPurchase();
    view->cleanMarketData();
    view->addCurrencyToContent(sale->currency->id, sale->currency->amount);
    if (!sale->bonusList.empty())
        view->addCurrencyToContent(sale->bonusList.front()->id, sale->bonusList.front()->amount);
    view->setCurrentPrice(sale->priceToString());
    view->setOldPrice(sale->hasOldPrice() ? sale->oldPriceToString() : "");
    view->setTimeUTC(0);
    if (!sale->isExpiring() || !MarketService::isActionAvailable(*sale)) return;
    timer_->setEndDateTime(sale->endDateMilliseconds);
    timer_->updated.add(bind(this, &MarketActionViewMediator::showTimeLeft));
    timer_->start();
}

void MarketActionViewMediator::showTimeLeft() {
    constexpr double SECOND = 1000;
    const double left = timer_->timeLeft();
    view->setTimeUTC(left < SECOND ? 0 : left);
}

} // namespace poker::market
