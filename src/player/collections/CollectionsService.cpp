#include "player/collections/CollectionsService.h"

#include "connection/providers/PokerUserProvider.h"
#include "player/currencies/CurrencyService.h"

namespace poker::player {

Promise<CollectionConfigContract> CollectionsService::getCollectionsConfig() {
    return loadCatalogue(
        load_,
        {.ask = ask(&connection::PokerUserProvider::getCollectionsConfig),
         .isValid = [](const CollectionConfigContract& answer) { return !answer.collectionsList.empty(); },
         .failure = "Fail to load collections"},
        bind(this, &CollectionsService::onConfig));
}

void CollectionsService::onConfig(const CollectionConfigContract& config) {
    for (const CollectionContract& record : config.collectionsList) {
        const auto collection = make<CollectionModel>();
        collection->id = record.id;
        collection->descriptionLocaleId = record.descriptionLocaleId;
        collection->name = record.name;
        collection->nameLocaleId = record.nameLocaleId;
        collection->currency = currencies->getCurrency(record.rewardCurrency, record.rewardAmount);
        for (const CollectionItemContract& itemRecord : record.items) {
            const auto item = make<CollectionItemModel>();
            item->id = itemRecord.id;
            item->name = itemRecord.name;
            item->itemIconURL = itemRecord.itemIconURL;
            item->nameLocaleId = "common.collectionItems." + itemRecord.nameLocaleId;
            item->commonURL = itemRecord.commonURL;
            item->vkURL = itemRecord.vkURL;
            collection->items.push_back(item);
        }
        collections_.push_back(collection);
    }
}

Collections CollectionsService::getCopyCollections() const {
    Collections copies;
    for (const Ref<CollectionModel>& collection : collections_)
        copies.push_back(collection->clone());
    return copies;
}

Collections CollectionsService::getUserCollections(const UserCollectionConfigContract& amounts) const {
    Collections collections = getCopyCollections();
    for (const CollectionContract& record : amounts.collections) {
        const auto found = std::find_if(collections.begin(), collections.end(),
                                        [&](const auto& one) { return one->id == record.id; });
        if (found == collections.end()) {
            logger->warn("The catalogue has no collection {0}", record.id); // newer than this run
            continue;
        }
        for (const CollectionItemContract& itemRecord : record.items) {
            if (const auto item = (*found)->getCollectionItemById(itemRecord.id))
                item->amount = toUint32(itemRecord.amount);
        }
    }
    return collections;
}

Text CollectionsService::getNameLocaleIdCollection(const CollectionItemModel& item) const {
    for (auto collection = collections_.rbegin(); collection != collections_.rend(); ++collection) {
        if ((*collection)->getCollectionItemByName(item.name)) return (*collection)->nameLocaleId;
    }
    return {};
}

} // namespace poker::player
