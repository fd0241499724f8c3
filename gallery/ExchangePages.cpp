#include "GalleryTheme.h"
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
        for (const unsigned days : {1, 7, 30}) {
            offers.push_back(make<player::VIPOfferModel>());
            offers.back()->days = days;
        }
        page.setVIPTypes(offers);
        page.setPrice(price);
    });
}

// Each in another language: their words differ in length.
constexpr struct {
    const char* name;
    const char* language;
    Ref<DisplayObject> (*build)();
} PAGES[] = {
    {"chips", "en",
     [] {
         return exchange(0, {20'000, 5, 10, 15}, 15, 150'000);
     }},
    {"respects", "ru", [] { return exchange(1, RICH, RICH.coins, RICH.coins * 10); }},
    {"messages", "de", [] { return exchange(2, RICH, 123'456, 1'234'560); }},
    {"coins", "tr", [] { return exchange(3, RICH, 1'234'567'800'000, 12'345'678); }},
    {"no-coins", "fr", [] { return scarcity(1); }},
    {"no-chips", "es", [] { return scarcity(3); }},
    {"vip-en", "en", [] { return vip(5'000, 25); }},
    {"vip-de", "de", [] { return vip(1'250'000'000, 123'456'789); }},
    {"vip-ru", "ru", [] { return vip(5'000, 80); }},
    {"vip-es", "es", [] { return vip(5'000, 80); }},
    {"vip-fr", "fr", [] { return vip(5'000, 80); }},
    {"vip-it", "it", [] { return vip(5'000, 80); }},
    {"vip-tr", "tr", [] { return vip(5'000, 80); }},
};

const bool isAdded = addPages([] {
    std::vector<Page> all;
    for (const auto& [name, language, build] : PAGES) {
        all.push_back({std::string("exchange-") + name, [language = language, build = build](GpuStage&) {
                           speak(language);
                           return build();
                       }});
    }
    return all;
});

} // namespace

} // namespace poker::gallery
