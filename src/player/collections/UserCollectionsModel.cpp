#include "player/collections/UserCollectionsModel.h"

#include "connection/providers/PokerUserProvider.h"
#include "player/UserEvent.h"
#include "player/collections/CollectionsService.h"
#include "player/user/UserBaseModel.h"

namespace poker::player {

Ref<CollectionModel> UserCollectionsModel::getCollectionById(int id) const {
    for (const Ref<CollectionModel>& collection : collections_) {
        if (collection->id == id) return collection;
    }
    return {};
}

Promise<Collections> UserCollectionsModel::getCollections(bool fromCache) {
    return load<Collections, UserCollectionConfigContract>(
        load_, fromCache,
        {.ask = ask(&connection::PokerUserProvider::getUserCollections, userId()),
         .take =
             [this](const UserCollectionConfigContract& answer) {
                 return catalogue->getUserCollections(answer);
             },
         .failure = "Fail to get user collections"},
        bind(this, [this](const Collections& loaded) { collections_ = loaded; }));
}

void UserCollectionsModel::addCollectionItem(const CollectionItemPrizeContract& prize) {
    const Ref<CollectionModel> collection = getCollectionById(prize.collectionId);
    if (!collection) throw Error("Collection id is not valid: " + std::to_string(prize.collectionId));
    const int itemId = prize.userCollectionItem ? prize.userCollectionItem->id : 0;
    const Ref<CollectionItemModel> item = collection->getCollectionItemById(itemId);
    if (!item) throw Error("User collectionModel item id is not valid: " + std::to_string(itemId));
    item->addOne();
    const CollectionProgress progress{collection, item};
    const Ref<UserBaseModel> owner(user());
    if (!owner) return;
    owner->raise(UserEvent::ON_COLLECTION_ITEM_ADDED, progress);
    if (collection->isAllCollected()) owner->raise(UserEvent::ON_COLLECTION_FULL_COMPLETED, progress);
}

void UserCollectionsModel::exchangeCollection(const Ref<CollectionModel>& collection) {
    if (!collection->isAllCollected()) throw Error("Collection is not full");
    collection->isExchanging = true;
    eventDispatcher->raise(UserEvent::ON_EXCHANGE_COLLECTIONS,
                           CollectionExchange{Ref<UserCollectionsModel>(this), collection});
}

void UserCollectionsModel::onExchangeCollectionComplete(const Ref<CollectionModel>& collection) {
    collection->isExchanging = false;
    for (const Ref<CollectionItemModel>& item : collection->items) {
        if (item->isCollected()) item->removeOne();
    }
    if (user()) user()->raise(UserEvent::ON_EXCHANGE_COLLECTIONS_COMPLETE, collection->id);
}

void UserCollectionsModel::onExchangeCollectionError(const Ref<CollectionModel>& collection) {
    collection->isExchanging = false;
    if (user()) user()->raise(UserEvent::ON_EXCHANGE_COLLECTIONS_ERROR, collection);
}

} // namespace poker::player
