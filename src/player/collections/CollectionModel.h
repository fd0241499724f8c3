#pragma once

#include <algorithm>
#include <vector>

#include "kernel/Error.h"
#include "player/currencies/Currency.h"

namespace poker::player {

struct CollectionItemModel : Object {
    int id = 0; // within its collection
    Text name;
    Text itemIconURL;
    Text nameLocaleId; // a whole phrase key
    Text commonURL;    // pictures for posts
    Text vkURL;
    unsigned amount = 0; // that its player has

    bool isCollected() const noexcept { return amount > 0; }
    void addOne() noexcept { ++amount; }
    void removeOne() {
        if (amount == 0) throw Error("Amount is equal to 0. Check is item collected before remove");
        --amount;
    }
    // The copy's amount is 0.
    Ref<CollectionItemModel> clone() const {
        const auto copy = make<CollectionItemModel>();
        copy->id = id;
        copy->name = name;
        copy->itemIconURL = itemIconURL;
        copy->nameLocaleId = nameLocaleId;
        copy->commonURL = commonURL;
        copy->vkURL = vkURL;
        return copy;
    }
};

// Items that are worth something together.
struct CollectionModel : Object {
    int id = 0;
    Text descriptionLocaleId;
    std::vector<Ref<CollectionItemModel>> items;
    Text name;
    Text nameLocaleId;         // a whole phrase key
    Ref<Currency> currency;    // what one of each item is exchanged for
    bool isExchanging = false; // its outcome is still open

    bool isAllCollected() const {
        return std::all_of(items.begin(), items.end(), [](const auto& item) { return item->isCollected(); });
    }
    Ref<CollectionItemModel> getCollectionItemById(int itemId) const {
        return find([itemId](const auto& item) { return item.id == itemId; });
    }
    Ref<CollectionItemModel> getCollectionItemByName(const Text& itemName) const {
        return find([&](const auto& item) { return item.name == itemName; });
    }
    Ref<CollectionModel> clone() const {
        const auto copy = make<CollectionModel>();
        copy->id = id;
        copy->descriptionLocaleId = descriptionLocaleId;
        for (const auto& item : items)
            copy->items.push_back(item->clone());
        copy->name = name;
        copy->nameLocaleId = nameLocaleId;
        copy->currency = currency;
        return copy;
    }

private:
    template <class Condition>
    Ref<CollectionItemModel> find(Condition condition) const {
        for (const auto& item : items) {
            if (condition(*item)) return item;
        }
        return {};
    }
};

} // namespace poker::player
