#pragma once

#include "player/collections/CollectionModel.h"
#include "player/collections/records/CollectionContracts.h"
#include "player/user/UserPart.h"

namespace poker::player {

class CollectionsService;

// What the events "on_collection_item_added" and "on_collection_full_completed" on the player's model carry.
struct CollectionProgress {
    Ref<CollectionModel> collectionModel;
    Ref<CollectionItemModel> collectionItemModel;
};

class UserCollectionsModel;

// What "on_exchange_collections" carries.
struct CollectionExchange {
    Ref<UserCollectionsModel> listener;
    Ref<CollectionModel> collectionModel;
};

// The collections of one player, with what he has of each.
class UserCollectionsModel final : public UserPart {
public:
    using UserPart::UserPart;

    const Collections& collections() const noexcept { return collections_; }
    Ref<CollectionModel> getCollectionById(int id) const;
    Promise<Collections> getCollections(bool fromCache = true);

    // Throws an Error for an item that no collection has.
    void addCollectionItem(const CollectionItemPrizeContract& prize);
    // Throws an Error when something is missing in it.
    void exchangeCollection(const Ref<CollectionModel>& collection);
    void onExchangeCollectionComplete(const Ref<CollectionModel>& collection);
    void onExchangeCollectionError(const Ref<CollectionModel>& collection);

private:
    Inject<CollectionsService, LATE> catalogue;
    Load<Collections> load_{foundation::Rejected::FORGOTTEN};
    Collections collections_;
};

} // namespace poker::player
