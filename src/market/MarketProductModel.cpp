#include "market/MarketProductModel.h"

#include <algorithm>
#include <cmath>

#include "foundation/errors/Errors.h"
#include "kernel/Loop.h"

namespace poker::market {

MarketOfferType marketOfferType(int value) {
    if (value < 0 || value > 2) throw foundation::EnumError(foundation::EnumError::NOT_FOUND);
    return static_cast<MarketOfferType>(value);
}

bool MarketProductModel::isHit() const {
    return offerId.find("chips4") != Text::npos || offerId.find("coins4") != Text::npos;
}

std::string MarketProductModel::toText(double value) const {
    return currencyFormatter ? currencyFormatter(value) : numberText(value);
}

AdsMarketProduct::AdsMarketProduct() : lastViewDateTime(Loop::current().wallTime()) {}

bool isActualProduct(const MarketProductContract& record) {
    return !record.offerId.empty() &&
           (record.offerId.find('_') == Text::npos || record.offerId.find("_v") != Text::npos);
}

MarketProducts::Filter MarketProducts::byType(std::vector<MarketOfferType> types) {
    return [types](const MarketProductModel& product) {
        return std::find(types.begin(), types.end(), product.type) != types.end();
    };
}
MarketProducts::Filter MarketProducts::byCurrencyIdAndType(int currencyId,
                                                           std::vector<MarketOfferType> types) {
    return [currencyId, isOfType = byType(std::move(types))](const MarketProductModel& product) {
        return product.currency->id == currencyId && isOfType(product);
    };
}

void MarketProducts::addProduct(const Ref<MarketProductModel>& product) {
    if (getProductByOfferId(product->offerId)) throw Error("Product already added");
    products_.push_back(product);
}
void MarketProducts::removeProduct(const Ref<MarketProductModel>& product) {
    std::erase(products_, Ref<MarketProductModel>(product));
}
void MarketProducts::removeProductByOfferId(const Text& offerId) {
    removeProduct(getProductByOfferId(offerId));
}

Ref<MarketProductModel> MarketProducts::getProductByOfferId(const Text& offerId) const {
    return filterOneProduct([&](const auto& product) { return product.offerId == offerId; });
}
Ref<MarketProductModel> MarketProducts::getProductById(int id) const {
    return filterOneProduct([id](const auto& product) { return product.id == id; });
}

std::vector<Text> MarketProducts::getProductOfferIds() const {
    std::vector<Text> ids;
    for (const auto& product : products_)
        ids.push_back(product->offerId);
    return ids;
}

MarketProducts::List MarketProducts::filterProductsList(const Filter& filter) const {
    List found;
    std::copy_if(products_.begin(), products_.end(), std::back_inserter(found),
                 [&](const auto& product) { return filter(*product); });
    return found;
}
Ref<MarketProductModel> MarketProducts::filterOneProduct(const Filter& filter) const {
    const auto found = std::find_if(products_.begin(), products_.end(),
                                    [&](const auto& product) { return filter(*product); });
    return found == products_.end() ? Ref<MarketProductModel>() : *found;
}

double MarketProducts::calculateProductPriceByAmount(List products, double amount) {
    if (products.empty()) throw Error("Invalid products list");
    if (!std::isfinite(amount)) return NaN;
    // What gives nothing can't be part of an amount.
    std::erase_if(products, [](const auto& product) {
        return !(product->currency->amount > 0) || !std::isfinite(product->currency->amount);
    });
    if (products.empty()) return NaN;
    std::sort(products.begin(), products.end(),
              [](const auto& a, const auto& b) { return a->currency->amount < b->currency->amount; });
    // By the product whose amount is nearest to what is left; the larger of two that are equally near.
    double price = 0;
    do {
        auto chosen = std::find_if(products.begin(), products.end(),
                                   [&](const auto& product) { return product->currency->amount >= amount; });
        double times = 1;
        if (chosen == products.end() ||
            (chosen != products.begin() &&
             amount - (*(chosen - 1))->currency->amount < (*chosen)->currency->amount - amount)) {
            --chosen;
            times = std::ceil(amount / (*chosen)->currency->amount) - 1; // as often as it stays the nearest
        }
        price += (*chosen)->price * times;
        amount -= (*chosen)->currency->amount * times;
    } while (amount > 0);
    return price;
}

} // namespace poker::market
