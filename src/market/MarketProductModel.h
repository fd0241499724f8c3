#pragma once

#include <functional>
#include <vector>

#include "foundation/models/Watched.h"
#include "kernel/Number.h"
#include "market/records/MarketContracts.h"
#include "player/currencies/CurrencyService.h"

namespace poker::market {

enum class MarketOfferType {
    DEFAULT = 0,
    DOUBLE = 1,  // twice the amount, for a while
    BENEFIT = 2, // on sale, with its old price
};
// Throws an EnumError for a number that no type has.
MarketOfferType marketOfferType(int value);

// What a product may give.
struct ProductCurrencyType {
    static constexpr int CHIPS = 0;
    static constexpr int COINS = 3;
    static constexpr int RESPECTS = 6;
    static constexpr int VIP = 10; // days of it
    static constexpr bool isValid(int type) {
        return type == CHIPS || type == COINS || type == RESPECTS || type == VIP;
    }
};

// Something that the market sells for money.
class MarketProductModel : public Object {
public:
    // Of the device's store. Without one a price is a plain number.
    using PriceFormatter = std::function<std::string(double price)>;

    int id = 0;
    Text offerId; // under which the store knows it
    Ref<player::Currency> currency;
    player::Currencies bonusList; // comes with it
    Text title;
    double endDateMilliseconds = NaN; // by the server's clock
    double price = NaN;
    double oldPrice = NaN;
    Text description;
    Text productUrl;
    PriceFormatter currencyFormatter;
    MarketOfferType type = MarketOfferType::DEFAULT;

    bool isExpiring() const { return endDateMilliseconds > 0 || endDateMilliseconds < 0; }
    bool hasOldPrice() const { return oldPrice == oldPrice; }
    bool isHit() const;
    Ref<player::Currency> getBonusByCurrencyId(int currencyId) const {
        return player::currencyById(bonusList, currencyId);
    }
    std::string priceToString() const { return toText(price); }
    std::string oldPriceToString() const { return toText(oldPrice); }

private:
    std::string toText(double value) const;
};

// The rewarded video, as the chips page shows it. Its service writes it.
class AdsMarketProduct final : public MarketProductModel {
public:
    AdsMarketProduct();

    double lastViewDateTime;                             // milliseconds
    foundation::Watched<bool> isAvailable{false};        // offered at all
    foundation::Watched<bool> isEnabled{true};           // off during the pause after a view
    foundation::Watched<double> timeLeftMilliseconds{0}; // of that pause
};

// The offer wall, as the chips page shows it.
class OfferWallProduct final : public MarketProductModel {};

// A server record is kept when it is no leftover of an older version of the store.
bool isActualProduct(const MarketProductContract& record);

// The products of the market, one for each offer.
class MarketProducts {
public:
    using List = std::vector<Ref<MarketProductModel>>;
    using Filter = std::function<bool(const MarketProductModel&)>;

    static Filter byCurrencyIdAndType(int currencyId, std::vector<MarketOfferType> types);
    static Filter byType(std::vector<MarketOfferType> types);

    // Throws an Error when the offer is there already.
    void addProduct(const Ref<MarketProductModel>& product);
    void removeProduct(const Ref<MarketProductModel>& product);
    void removeProductByOfferId(const Text& offerId);
    void removeAllProducts() { products_.clear(); }
    Ref<MarketProductModel> getProductByOfferId(const Text& offerId) const;
    Ref<MarketProductModel> getProductById(int id) const;
    const List& getAllProducts() const noexcept { return products_; }
    std::vector<Text> getProductOfferIds() const;
    List filterProductsList(const Filter& filter) const;
    Ref<MarketProductModel> filterOneProduct(const Filter& filter) const;

    // What an amount costs when it is put together from these products. Throws an Error when there are none;
    // NaN when there is no such price.
    static double calculateProductPriceByAmount(List products, double amount);

private:
    List products_;
};

} // namespace poker::market
