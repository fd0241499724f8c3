#include "market/window/MarketProductsView.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "ads/WatchedVideo.h"
#include "controls/View.h"
#include "market/MarketEvent.h"
#include "market/window/MarketRows.h"

namespace poker::market {

using Row = BaseMarketItemRenderer;

namespace {

constexpr const char* VIDEO = "rewarded-video-item";
constexpr const char* OFFER_WALL = "offerWall-item";
constexpr const char* REGULAR = "regular-item";

std::string kindOf(const Any& item) {
    const auto& product = item.get<Ref<MarketProductModel>>();
    return product.as<AdsMarketProduct>() ? VIDEO : product.as<OfferWallProduct>() ? OFFER_WALL : REGULAR;
}

template <class Kind>
ListControl::RowFactory rowsOf(const Ref<ItemRendererSharedDataPosition>& columns) {
    return [columns] {
        auto row = make<Kind>();
        row->setSharedDataPosition(columns);
        return row;
    };
}

} // namespace

MarketProductsView::MarketProductsView()
    : columns_(make<ItemRendererSharedDataPosition>()), list_(make<controls::CustomList>()) {
    list_->setSelectable(false); // the rows answer taps
    list_->setArrangement({.gap = TINY_INDENT});
    list_->setRowKinds(kindOf, {{VIDEO, rowsOf<RewardedVideoAdsItemRenderer>(columns_)},
                                {OFFER_WALL, rowsOf<OfferWallAdsItemRenderer>(columns_)},
                                {REGULAR, rowsOf<MarketItemRenderer>(columns_)}});
    list_->setDataProvider(products_);
    add(list_, FILLING);
}

void MarketProductsView::setProducts(const MarketProducts::List& products) {
    hideEmptyContent();
    for (const Product& product : products)
        products_->add(product);
}

void MarketProductsView::addProductAt(const Product& product, std::size_t index) {
    if (indexOf(product) < 0) products_->addAt(product, std::min(index, products_->length()));
}

void MarketProductsView::removeProduct(const Product& product) {
    if (const int index = indexOf(product); index >= 0) products_->removeAt(static_cast<std::size_t>(index));
}

void MarketProductsView::setBuying(bool isBuying) {
    columns_->isBuying.set(isBuying);
}

int MarketProductsView::indexOf(const Product& product) const {
    return products_->indexOf([&](const Product& each) { return each == product; });
}

void MarketProductsViewMediator::onStarted() {
    page().listen(Row::ITEM_TRIGGERED_HANDLER, this,
                  [this](const Ref<MarketProductModel>& product, ControlEvent& event) {
                      event.stopPropagation();
                      onTapped(product);
                  });
    bus->listen(MarketEvent::ON_PURCHASE_COMPLETE, this, [this] { showProducts(); });
    const auto showPurchase = [this] { page().setBuying(market->isBuying); };
    market->isBuying.changed.add(bind(this, showPurchase));
    showPurchase();
    showProducts();
}

void MarketProductsViewMediator::showProducts() {
    page().removeAllProducts();
    MarketProducts::List shown = offers();
    std::ranges::sort(shown, std::greater(), [](const auto& product) { return product->currency->amount; });
    page().setProducts(shown);
}

// Double offers take the place of the others as long as they last; the first one's end is that of them all.
MarketProducts::List MarketProductsViewMediator::offers() const {
    const auto offersOf = [this](MarketOfferType type) {
        return market->filterProductsList(MarketProducts::byCurrencyIdAndType(currency_, {type}));
    };
    const MarketProducts::List doubles = offersOf(MarketOfferType::DOUBLE);
    if (doubles.empty()) return offersOf(MarketOfferType::DEFAULT);
    if (MarketService::isActionAvailable(*doubles.front())) return doubles;
    logger->warn("Double products is expiring");
    return offersOf(MarketOfferType::DEFAULT);
}

void MarketChipsViewMediator::showProducts() {
    MarketProductsViewMediator::showProducts();
    ads_.renew();
    offerVideo();
    offerWall();
}

void MarketChipsViewMediator::offerVideo() {
    if (!video->isSupported() || !video->isAvailable()) return;
    const Ref<AdsMarketProduct> offer = video->adsMarketProduct();
    view->addProductAt(offer, 0);
    ads_.listen(offer->isAvailable.changed, [this, &offer = *offer] {
        if (offer.isAvailable) return;
        video->stopTimer();
        view->removeProduct(Ref<MarketProductModel>(&offer));
    });
}

void MarketChipsViewMediator::offerWall() {
    const Ref<OfferWallProduct> offer = wall->offerWall();
    if (!offer || !wall->isAvailable()) return;
    view->addProductAt(offer, 1);
    ads_.listen(wall->availableChangeSignal(), [this, offer] {
        if (!wall->isAvailable()) view->removeProduct(offer);
    });
}

void MarketChipsViewMediator::onTapped(const Ref<MarketProductModel>& product) {
    if (product.as<AdsMarketProduct>()) {
        watched->load();
    } else if (!product.as<OfferWallProduct>()) {
        MarketProductsViewMediator::onTapped(product);
    } else if (!video->isShowed()) {
        wall->showOfferWall();
    }
}

} // namespace poker::market
