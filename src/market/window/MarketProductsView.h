#pragma once

#include "kit/Rows.h"
#include "market/window/MarketPageMediator.h"
#include "popup/frame/BaseView.h"

namespace poker::ads {
class IOfferWallAdsService;
class RewardedVideoAdsService;
class WatchedVideo;
} // namespace poker::ads

namespace poker::controls {
class CustomList;
}

namespace poker::market {

class ItemRendererSharedDataPosition;

// A list of things to buy.
class MarketProductsView : public popup::BaseView {
public:
    using Product = Ref<MarketProductModel>;

    MarketProductsView();

    void setProducts(const MarketProducts::List& products);
    // Nothing when it is there already.
    void addProductAt(const Product& product, std::size_t index);
    void removeProduct(const Product& product);
    void removeAllProducts() { products_->removeAll(); }
    // While a purchase is on its way, nothing else can be bought.
    void setBuying(bool isBuying);

private:
    int indexOf(const Product& product) const;

    Ref<Items<Product>> products_ = make<Items<Product>>();
    Ref<ItemRendererSharedDataPosition> columns_;
    Ref<controls::CustomList> list_;
};

class MarketChipsView final : public MarketProductsView {
public:
    static constexpr const char* CAPTION = "chips.caption";
};
class MarketCoinsView final : public MarketProductsView {
public:
    static constexpr const char* CAPTION = "coins.caption";
};

// Offers what there is of one currency, the largest amounts first.
class MarketProductsViewMediator : public MarketPageMediator {
protected:
    explicit MarketProductsViewMediator(int currency) : currency_(currency) {}
    MarketProductsView& page() const override = 0;
    void onStarted() override;
    virtual void showProducts();
    virtual void onTapped(const Ref<MarketProductModel>& product) { buy(product); }

private:
    MarketProducts::List offers() const;

    int currency_;
};

// Chips can be earned, too.
class MarketChipsViewMediator final : public MarketProductsViewMediator {
public:
    MarketChipsViewMediator() : MarketProductsViewMediator(ProductCurrencyType::CHIPS) {}

private:
    MarketProductsView& page() const override { return *view; }
    void showProducts() override;
    void onTapped(const Ref<MarketProductModel>& product) override;
    void offerVideo();
    void offerWall();

    Inject<MarketChipsView> view;
    Inject<ads::RewardedVideoAdsService> video;
    Inject<ads::WatchedVideo> watched;
    Inject<ads::IOfferWallAdsService> wall;
    Subject ads_{this};
};

class MarketCoinsViewMediator final : public MarketProductsViewMediator {
public:
    MarketCoinsViewMediator() : MarketProductsViewMediator(ProductCurrencyType::COINS) {}

private:
    MarketProductsView& page() const override { return *view; }

    Inject<MarketCoinsView> view;
};

} // namespace poker::market
