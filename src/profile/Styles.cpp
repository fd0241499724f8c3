#include "profile/RadioExchange.h"
#include "theme/Look.h"

namespace poker::profile {

using namespace theme;

namespace {

constexpr double ICON = 16;

struct InfoStyle {
    const char* name;
    assets::Size square;
};
constexpr InfoStyle INFO[] = {{"theme_style_name_button_collections_info", {20, 18}},
                              {"theme_style_name_button_gift_info", CONTROL_SIZE}};

void dressAmount(CurrencyContainer& amount, const Look& look) {
    amount.setGap(TINY_INDENT);
    amount.setFontStyles(semiBold(SMALL));
    amount.setAdditionalFontStyles(semiBold(SMALL));
    amount.setDefaultIconSize(ICON);
    auto* ray = dynamic_cast<RayCurrencyContainer*>(&amount);
    if (!ray) return;
    ray->setBackGround(look.assets().getScale3Image("Gradient_background"));
    ray->setPadding(TINY_INDENT);
    ray->setRayTexture(look.texture("RayTop_blue_background"));
}

void dressLobbyAmount(CurrencyContainer& amount, const Look& look) {
    amount.setFontStyles(semiBold(SMALL));
    if (dynamic_cast<IncreaseCurrencyContainer*>(&amount)) {
        amount.setBackGround(look.image("TopScoreGold_Line 2"));
        amount.setLabelRelativePosition(CurrencyContainer::LabelPosition::CENTER);
    } else {
        amount.setGap(TINY_INDENT);
    }
}

void dressExchangeAmount(CurrencyContainer& amount, const Look& look) {
    const auto ground = look.image("alternate_button_up_skin");
    ground->setColor(0xE0E0E0);
    ground->setAlpha(0.3);
    amount.setBackGround(ground);
    amount.setFontStyles(semiBold(SMALL));
    amount.setLabelRelativePosition(CurrencyContainer::LabelPosition::CENTER);
    amount.setIconAutoSize(false);
    amount.setHeight(20);
}

void dressExchange(RadioExchange& radio, const Look& look) {
    radio.setSkin(look.tile({WHITE, 0xC0C0C0, 0xC0C0C0, DIMMED, WHITE, WHITE, WHITE, DIMMED}));
    radio.setHasLabel(false);
    radio.setScaleWhenDown(0.99);
    radio.setHorizontalAlign(HorizontalAlign::CENTER);
    radio.setMinTouchWidth(GRID_SIZE);
    radio.setMinTouchHeight(GRID_SIZE);
    radio.setSelectedBorderSkin(look.image("avatar_border"));
}

} // namespace

void dressProfile(Look& look) {
    look.style<CurrencyContainer>("", dressAmount);
    look.style<CurrencyContainer>("style_lobby_currency_container", dressLobbyAmount);
    look.style<CurrencyContainer>("style_exchange_currency_container", dressExchangeAmount);
    look.style<CurrencyContainer>("style_market_currency_container",
                                  [](CurrencyContainer& amount, const Look&) {
                                      amount.setDefaultIconSize(ICON);
                                      amount.setFontStyles(semiBold(SMALL));
                                  });
    look.style<RadioExchange>("style_radio_market_exchange", dressExchange);
    look.style<Button>("style_button_increase_currency", [](Button& button, const Look& with) {
        button.setSkin(with.skin("increase_button_up_skin"));
        button.setIcon(with.image("icon_plus"));
        button.setHasLabel(false);
        button.setSize(2 * MIDDLE_CONTROL_SIZE, MIDDLE_CONTROL_SIZE + GAP);
        button.setScaleWhenDown(0.99);
    });
    look.styles<Button>(INFO, [](Button& button, const Look& with, const InfoStyle& row) {
        button.setIcon(with.image("actionButtonIcon_info", row.square));
        button.setScaleWhenDown(0.99);
    });
}

} // namespace poker::profile
