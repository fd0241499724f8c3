/*
 * Shows the market window on its tabs with made-up products, and in its empty, loading and failed
 * states. Every page goes through window(), which opens a tab and then lets a callback fill it.
 * Callbacks that need the tab's own view reach it with pageOf, which works only once the tab is
 * shown. The prices are ready texts in several currencies, so that long and short ones can be
 * compared.
 */
#include "PageOf.h"
#include "Pages.h"
#include "controls/View.h"
#include "market/window/MarketActionView.h"
#include "market/window/MarketProductsView.h"
#include "market/window/PopupMarketView.h"

// The market, page by page.
namespace poker::gallery {

namespace {

using namespace market;

// The tab is opened before fill runs, because pageOf takes the first view of its type and would
// find none earlier. fill is called before this function returns, so a callback may refer to the
// caller's locals. The sale button is added ahead of the tab when isOnSale is set.
Ref<DisplayObject> window(const char* tab, const std::function<void(PopupMarketView& window)>& fill,
                          bool isOnSale = false) {
    auto window = make<PopupMarketView>();
    if (isOnSale) window->addActionButton();
    window->showViewByType(tab);
    fill(*window);
    return inTheMiddle(window);
}

// One row of sample data; the price is the finished text, with its currency sign and separators.
struct Offer {
    double amount;
    const char* price;
};
MarketProducts::List products(int currency, MarketOfferType type, const std::vector<Offer>& offers) {
    MarketProducts::List all;
    for (const Offer& offer : offers) {
        const auto product = make<MarketProductModel>();
        product->type = type;
        // The size is read before the product is added, so the second offer gets the id "chips4".
        // In chips() that is the one for 5,000,000 at 49,99 €.
        product->offerId = all.size() == 1 ? "chips4" : "offer";
        product->currency = make<player::Currency>(currency, offer.amount);
        product->price = 1;
        // The formatter ignores the number it is given and returns the offer's text, so the price
        // of 1 above never shows through it. It keeps only the pointer, which must outlive the
        // product; the string literals used here do.
        product->currencyFormatter = [price = offer.price](double) { return price; };
        all.push_back(product);
    }
    return all;
}

// The pause is in milliseconds and drives two fields that have to agree: at 0 the video is
// enabled, while at 59,000 it is disabled with 59 seconds left.
void addAds(MarketChipsView& page, double pause) {
    const auto video = make<AdsMarketProduct>();
    video->currency = make<player::Currency>(ProductCurrencyType::CHIPS, 1500);
    video->timeLeftMilliseconds.set(pause);
    video->isEnabled.set(pause == 0);
    const auto wall = make<OfferWallProduct>();
    wall->currency = make<player::Currency>(ProductCurrencyType::CHIPS, 250'000);
    // Inserted at 0 and then 1, the video comes first and the offer wall second, ahead of the
    // priced products. Both callers set their products before this.
    page.addProductAt(video, 0);
    page.addProductAt(wall, 1);
}

Ref<DisplayObject> chips(double pause) {
    return window(MarketChipsView::CAPTION, [pause](PopupMarketView& window) {
        auto& page = pageOf<MarketChipsView>(window);
        page.setProducts(products(ProductCurrencyType::CHIPS, MarketOfferType::DEFAULT,
                                  {{12'500'000, "99,99 €"},
                                   {5'000'000, "49,99 €"},
                                   {1'200'000, "14,99 €"},
                                   {400'000, "4,99 €"},
                                   {60'000, "0,99 €"}}));
        addAds(page, pause);
    });
}
// Amounts in the billions beside long rouble prices try the room in a row, with the sale button
// switched on as well.
Ref<DisplayObject> doubleChips() {
    return window(
        MarketChipsView::CAPTION,
        [](PopupMarketView& window) {
            auto& page = pageOf<MarketChipsView>(window);
            page.setProducts(products(ProductCurrencyType::CHIPS, MarketOfferType::DOUBLE,
                                      {{8'888'888'888, "1 234 567,99 ₽"},
                                       {2'500'000'000, "123 456,00 ₽"},
                                       {50'000'000, "990,00 ₽"},
                                       {120'000, "99,00 ₽"}}));
            addAds(page, 0);
        },
        true);
}
Ref<DisplayObject> coins() {
    return window(MarketCoinsView::CAPTION, [](PopupMarketView& window) {
        pageOf<MarketCoinsView>(window).setProducts(
            products(ProductCurrencyType::COINS, MarketOfferType::DEFAULT,
                     {{1000, "TRY 3.499,99"}, {250, "TRY 999,99"}, {50, "TRY 249,99"}, {10, "TRY 49,99"}}));
    });
}
// The callback does nothing, so the coins tab stays as it is right after opening.
Ref<DisplayObject> empty() {
    return window(MarketCoinsView::CAPTION, [](PopupMarketView&) {});
}
// This state and the failed one are set on the window itself, so neither needs pageOf.
Ref<DisplayObject> loading() {
    return window(MarketChipsView::CAPTION, [](PopupMarketView& window) { window.setShowLoadingBar(true); });
}
Ref<DisplayObject> failed() {
    return window(MarketChipsView::CAPTION, [](PopupMarketView& window) {
        window.showEmptyContent(phrase("common.appMarket.playServicesAreNotAvailable"));
    });
}

// Each pair is a currency code and an amount, added in the order given. The callback captures by
// reference, which holds because window() runs it before returning.
Ref<DisplayObject> sale(const std::vector<std::pair<int, double>>& contents, const char* price,
                        const char* oldPrice) {
    return window(
        MarketActionView::CAPTION,
        [&](PopupMarketView& window) {
            auto& page = pageOf<MarketActionView>(window);
            for (const auto& [currency, amount] : contents)
                page.addCurrencyToContent(currency, amount);
            page.setCurrentPrice(price);
            page.setOldPrice(oldPrice);
            page.setTimeUTC(40'271'000);
        },
        true);
}

// Each in another language: their words differ in length.
const bool isAdded = addPages([] {
    // Builders with arguments are wrapped in lambdas that fix them. Each entry names one language,
    // so pages() keeps it as a single page under its own name.
    return std::vector<Page>{
        {"market-chips", [] { return chips(0); }, "de"},
        {"market-chips-pause", [] { return chips(59'000); }, "fr"},
        {"market-double", doubleChips, "ru"},
        {"market-coins", coins, "tr"},
        {"market-empty", empty, "es"},
        {"market-loading", loading, "en"},
        {"market-failed", failed, "it"},
        {"market-sale", [] { return sale({{0, 1'000'000}, {3, 50}}, "$4.99", "$9.99"); }, "en"},
        {"market-sale-long",
         [] { return sale({{0, 12'345'678'901}, {10, 365}}, "1 234 567,99 ₽", "12 345 678,99 ₽"); }, "ru"},
        {"market-sale-single", [] { return sale({{10, 7}}, "4,99 €", ""); }, "de"}};
});

} // namespace

} // namespace poker::gallery
