#include "market/window/MarketExchangeView.h"

#include <algorithm>

#include "controls/ExtendedSlider.h"
#include "foundation/format/NumberFormatter.h"
#include "profile/RadioExchange.h"

namespace poker::market {

using foundation::NumberFormatter;
using profile::CurrencyContainer;

namespace {

constexpr const char* CHIPS = "marketPopup_chipsIcon";
constexpr const char* COINS = "stackCoins";
constexpr struct {
    const char* received;
    const char* given;
    const char* scarcity;
} TYPES[] = {
    {CHIPS, COINS, "popups.market.exchange.noBalance"},
    {"marketPopup_respectsIcon", COINS, "popups.market.exchange.noBalance"},
    {"marketPopup_messageIcon", COINS, "popups.market.exchange.noBalance"},
    {COINS, CHIPS, "popups.market.exchange.noBalanceChips"},
};
constexpr double ICON = 64;
constexpr double QUARTER = 25; // percent

Ref<CurrencyContainer> amount(CurrencyContainer::IconSide icon, HorizontalAlign align) {
    auto container = make<CurrencyContainer>();
    container->setStyleName("style_exchange_currency_container");
    container->setIconPosition(icon);
    container->setHorizontalAlign(align);
    container->setDefaultIconSize(CONTROL_SIZE);
    return container;
}

} // namespace

MarketExchangeView::MarketExchangeView() {
    button_ = add(make<Button>(), {.center = 0, .bottom = 0});
    button_->setCountsOnce();
    button_->listen(ControlEvent::TRIGGERED, this, &MarketExchangeView::onButton);

    const auto choice =
        add(make<LayoutGroup>(),
            {.left = 0, .right = 0, .bottom = DEFAULT_INDENT, .above = button_, .height = GRID_SIZE});
    slider_ = choice->add(make<controls::ExtendedSlider>(), {.left = 0, .right = 0, .middle = 0});
    slider_->listen(ControlEvent::CHANGE, this, [this] { raise(ON_SLIDER_CHANGE); });
    scarcity_ = choice->add(make<Label>("", "style_label_myriad_pro_semi_bold_small_centered"),
                            {.left = 0, .right = 0, .middle = 0});
    scarcity_->setWordWrap(true);

    const auto amounts = add(make<LayoutGroup>(),
                             {.left = 0, .right = 0, .bottom = GAP, .above = choice, .height = CONTROL_SIZE});
    const auto arrow = amounts->add(picture("arrow"), CENTERED);
    given_ = amounts->add(amount(CurrencyContainer::IconSide::LEFT, HorizontalAlign::LEFT),
                          {.left = 0, .right = DEFAULT_INDENT, .before = arrow, .middle = 0});
    received_ = amounts->add(amount(CurrencyContainer::IconSide::RIGHT, HorizontalAlign::RIGHT),
                             {.left = DEFAULT_INDENT, .after = arrow, .right = 0, .middle = 0});

    const auto types = add(Row{.gap = GAP, .vertical = VerticalAlign::JUSTIFY},
                           {.left = 0, .right = 0, .top = 0, .bottom = DEFAULT_INDENT, .above = amounts});
    for (std::size_t i = 0; i < radios_.size(); ++i) {
        radios_[i] = types->add(make<profile::RadioExchange>(), {.percentWidth = QUARTER});
        radios_[i]->setStyleName("style_radio_market_exchange");
        radios_[i]->setIcon(picture(TYPES[i].received, ICON));
        types_->addItem(radios_[i]);
    }
    types_->listen(ControlEvent::CHANGE, this, [this] { raise(ON_EXCHANGE_TYPE_CHANGE); });
}

double MarketExchangeView::sliderValue() const {
    return slider_->value();
}

void MarketExchangeView::setResultIcon() {
    const auto& type = TYPES[exchangeType()];
    given_->setIconTexture(picture(type.given)->texture());
    received_->setIconTexture(picture(type.received)->texture());
}

void MarketExchangeView::setSliderModel(double minimum, double maximum, double step) {
    slider_->setMinimum(minimum);
    slider_->setMaximum(std::max(minimum, maximum));
    slider_->setStep(step);
    resetSliderValue();
}

void MarketExchangeView::resetSliderValue() {
    slider_->setValue(slider_->minimum());
}

void MarketExchangeView::enableSlider(bool isEnabled) {
    slider_->setEnabled(isEnabled);
}

void MarketExchangeView::setBalance(int exchangeType, double value) {
    constexpr int DIGITS = 7;
    radios_.at(static_cast<std::size_t>(exchangeType))->setText(NumberFormatter::format(value, DIGITS));
}

void MarketExchangeView::setCalcSellingCurrency(double value) {
    constexpr int DIGITS = 6;
    given_->setText(NumberFormatter::format(value, DIGITS));
}

void MarketExchangeView::setCalcResult(double value) {
    constexpr int DIGITS = 6;
    received_->setText(NumberFormatter::format(value, DIGITS));
}

void MarketExchangeView::showExchangeButton() {
    isBuying_ = false;
    button_->setStyleName("theme_style_name_button_action_green");
    button_->setLabel(phrase("popups.market.exchange.exchangeButton"));
}

void MarketExchangeView::showBuyButton() {
    isBuying_ = true;
    button_->setStyleName("theme_style_name_button_action_red");
    button_->setLabel(phrase("popups.market.buyButtonLabel"));
}

void MarketExchangeView::showOk() {
    slider_->setVisible(true);
    scarcity_->setVisible(false);
}

void MarketExchangeView::showScarcity() {
    slider_->setVisible(false);
    scarcity_->setText(phrase(TYPES[exchangeType()].scarcity));
    scarcity_->setVisible(true);
}

void MarketExchangeView::onButton() {
    raise(isBuying_ ? ON_BUTTON_BUY_COINS : ON_BUTTON_EXCHANGE_TRIGGERED);
}

} // namespace poker::market
