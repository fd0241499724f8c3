#include "market/purchases/RefusedPurchases.h"

#include <algorithm>

namespace poker::market {

namespace {
constexpr const char* KEY = "market_refused_purchases";
}

List<Text> RefusedPurchases::read() const {
    return storage_.getValue<List<Text>>(KEY).value_or(List<Text>());
}

RefusedPurchases::Purchases RefusedPurchases::last(Purchases purchases) const {
    const List<Text> refused = read();
    const auto rank = [&](const Ref<ZoPurchase>& purchase) {
        const auto found = std::find(refused.begin(), refused.end(), purchase->productId);
        return found == refused.end() ? 0 : found - refused.begin() + 1;
    };
    std::stable_sort(purchases.begin(), purchases.end(),
                     [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    return purchases;
}

void RefusedPurchases::remember(const Text& productId) {
    List<Text> refused = read();
    std::erase(refused, productId);
    refused.push_back(productId);
    storage_.setValue(KEY, refused);
}

void RefusedPurchases::forget(const Text& productId) {
    List<Text> refused = read();
    if (std::erase(refused, productId) > 0) storage_.setValue(KEY, refused);
}

} // namespace poker::market
