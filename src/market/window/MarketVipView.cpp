#include "market/window/MarketVipView.h"

#include <array>

#include "foundation/format/NumberFormatter.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/text/StringUtil.h"
#include "player/user/VIPService.h"

namespace poker::market {

using foundation::NumberFormatter;
using foundation::StringUtil;

namespace {

constexpr std::array SUITS{"smallTips_spades", "smallTips_diamonds", "smallTips_clubs", "smallTips_hearts"};
constexpr double HOSTESS = 42; // percent of the page's width
constexpr double CHIPS = 17;
constexpr assets::Size SUIT{10, 8};

} // namespace

MarketVipView::MarketVipView() {
    title_ = add(make<Label>(phrase("popups.vip.beSpecial"), "style_label_myriad_pro_semi_bold_big"),
                 {.left = 0, .top = 0});
    buy_ = add(make<Button>("coins", "theme_style_name_button_action_green"), {.right = 0, .bottom = 0});
    buy_->setIcon(picture("coins_currency", SMALL_CONTROL_SIZE));
    buy_->setIconPosition(IconPosition::RIGHT);
    buy_->setCountsOnce();
    buy_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_BUY_FOR_COINS_TRIGGERED); });
    hostess_ =
        add(picture("Girl_forShopVIP"), {.right = 0, .bottom = GAP, .above = buy_, .percentWidth = HOSTESS});
    const auto chips = add(picture("VIP_Chips_Big"), {.left = 0, .bottom = 0, .width = SHP(CHIPS)});
    offers_ = add(Column{.gap = TINY_INDENT}, {.left = GAP, .after = chips, .bottom = 0});
    types_->listen(ControlEvent::CHANGE, this, [this] { raise(CHANGE_VIP_TYPE); });
}

void MarketVipView::showVipPrivileges(unsigned availableProfileCount, unsigned dailyBonusAmount) {
    if (privileges_) return;
    privileges_ = add(Column{.gap = TINY_INDENT, .horizontal = HorizontalAlign::JUSTIFY},
                      {.left = 0, .right = DEFAULT_INDENT, .before = hostess_, .top = GAP, .below = title_});
    const std::string text =
        phrase(foundation::SystemUtil::isAppRuntime() ? "popups.vip.vipBonuses" : "popups.vip.vipBonusesWeb",
               availableProfileCount, NumberFormatter::format(dailyBonusAmount));
    privileges_->add(picture("line_skin"));
    std::size_t number = 0;
    for (const Text& words : StringUtil::split(StringUtil::replaceAll(text, "##", "\n"), '\n')) {
        const auto line = privileges_->add(Row{.gap = GAP});
        line->add(picture(SUITS[number++ % SUITS.size()], SUIT));
        line->add(make<Label>(words, "style_label_myriad_pro_condensed_tiny"), {.percentWidth = 100})
            ->setWordWrap(true);
    }
    privileges_->add(picture("line_skin"));
}

void MarketVipView::setVIPTypes(const std::vector<Ref<player::VIPOfferModel>>& vipOffers) {
    if (types_->numItems() > 0) return;
    for (const auto& offer : vipOffers) {
        types_->addItem(
            offers_->add(make<Radio>(phrase("popups.vip.selection", offer->days), "style_vip_radio")));
    }
}

void MarketVipView::setPrice(double coins) {
    buy_->setLabel(phrase("popups.vip.buttonBuy", NumberFormatter::format(coins)));
}

} // namespace poker::market
