/*
 * Shows the market window opened at its exchange or VIP page, with balances and prices written in
 * by hand. The template window picks the page by its type, lets a function fill it and centres the
 * result; exchange, scarcity and vip are such fillings. The amounts are passed on as given, with
 * no rate applied here, so a caller has to supply figures that agree.
 */
#include "PageOf.h"
#include "Pages.h"
#include "market/window/MarketExchangeView.h"
#include "market/window/MarketVipView.h"
#include "market/window/PopupMarketView.h"
#include "player/user/VIPService.h"

// The market's pages for exchanges and VIP.
namespace poker::gallery {

namespace {

using namespace market;

// P::CAPTION selects the view, and that happens before pageOf asks the window for its page of type
// P.
template <class P>
Ref<DisplayObject> window(const std::function<void(P& page)>& fill) {
    auto window = make<PopupMarketView>();
    window->showViewByType(P::CAPTION);
    fill(pageOf<P>(*window));
    return inTheMiddle(window);
}

struct Balances {
    double chips = 0, respects = 0, messages = 0, coins = 0;
};
// A double holds whole numbers exactly up to 2^53, about 9 quadrillion, so the thirteen digits of
// the chips stay exact.
constexpr Balances RICH{1'234'567'890'123, 12'345'678, 123'456'789, 9'876'543'210};

// As its mediator would fill it.
Ref<DisplayObject> exchange(int type, const Balances& own, double given, double received) {
    return window<MarketExchangeView>([&](MarketExchangeView& page) {
        page.setUserChips(own.chips);
        page.setUserRespects(own.respects);
        page.setUserMessages(own.messages);
        page.setUserCoins(own.coins);
        page.setExchangeType(type);
        page.setResultIcon();
        page.setSliderModel(1, given, 1);
        page.setCalcSellingCurrency(given);
        page.setCalcResult(received);
        page.showExchangeButton();
        page.showOk();
    });
}
Ref<DisplayObject> scarcity(int type) {
    return window<MarketExchangeView>([&](MarketExchangeView& page) {
        // One chip short of a coin: exchange-coins gives 1'234'567'800'000 chips for 12'345'678
        // coins, which is 100'000 each. With no coins either, the same balances serve both pages
        // of scarcity.
        page.setUserChips(99'999);
        page.setUserRespects(0);
        page.setUserMessages(0);
        page.setUserCoins(0);
        page.setExchangeType(type);
        page.setResultIcon();
        page.setCalcSellingCurrency(1);
        page.setCalcResult(10);
        page.setSliderDisabled();
        page.showBuyButton();
        page.showScarcity();
    });
}
Ref<DisplayObject> vip(unsigned bonus, double price) {
    return window<MarketVipView>([&](MarketVipView& page) {
        page.showVipPrivileges(3, bonus);
        std::vector<Ref<player::VIPOfferModel>> offers;
        // Only the days are set in an offer; the price goes to the page.
        for (const unsigned days : {1, 7, 30}) {
            offers.push_back(make<player::VIPOfferModel>());
            offers.back()->days = days;
        }
        page.setVIPTypes(offers);
        page.setPrice(price);
    });
}

// Each in another language: their words differ in length.
const bool isAdded = addPages([] {
    // The VIP page comes once in each of the seven languages, in German with far larger amounts.
    return std::vector<Page>{
        {"exchange-chips", [] { return exchange(0, {20'000, 5, 10, 15}, 15, 150'000); }, "en"},
        {"exchange-respects", [] { return exchange(1, RICH, RICH.coins, RICH.coins * 10); }, "ru"},
        {"exchange-messages", [] { return exchange(2, RICH, 123'456, 1'234'560); }, "de"},
        {"exchange-coins", [] { return exchange(3, RICH, 1'234'567'800'000, 12'345'678); }, "tr"},
        {"exchange-no-coins", [] { return scarcity(1); }, "fr"},
        {"exchange-no-chips", [] { return scarcity(3); }, "es"},
        {"exchange-vip-en", [] { return vip(5'000, 25); }, "en"},
        {"exchange-vip-de", [] { return vip(1'250'000'000, 123'456'789); }, "de"},
        {"exchange-vip-ru", [] { return vip(5'000, 80); }, "ru"},
        {"exchange-vip-es", [] { return vip(5'000, 80); }, "es"},
        {"exchange-vip-fr", [] { return vip(5'000, 80); }, "fr"},
        {"exchange-vip-it", [] { return vip(5'000, 80); }, "it"},
        {"exchange-vip-tr", [] { return vip(5'000, 80); }, "tr"}};
});

} // namespace

} // namespace poker::gallery
