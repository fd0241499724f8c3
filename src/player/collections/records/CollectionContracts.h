#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::player {

struct CollectionItemContract {
    int id = 0; // within its collection
    Text name;
    Text itemIconURL;
    Text nameLocaleId; // the phrase "common.collectionItems." + nameLocaleId
    int amount = 0;    // that the player has
    Text vkURL;        // pictures for posts
    Text commonURL;
    RECORD_FIELDS(CollectionItemContract, id, name, itemIconURL, nameLocaleId, amount, vkURL, commonURL)
};

struct CollectionContract {
    int id = 0;
    Text descriptionLocaleId;
    List<CollectionItemContract> items;
    Text name;
    Text nameLocaleId; // a whole phrase key
    double rewardAmount = NaN;
    int rewardCurrency = 0;
    RECORD_FIELDS(CollectionContract, named("collectionId", id), descriptionLocaleId, items, name,
                  nameLocaleId, rewardAmount, rewardCurrency)
};
// The answer of "getCollectionsConfig".
struct CollectionConfigContract {
    List<CollectionContract> collectionsList;
    RECORD_FIELDS(CollectionConfigContract, collectionsList)
};
// The answer of "getUserCollections": ids and amounts.
struct UserCollectionConfigContract {
    List<CollectionContract> collections;
    RECORD_FIELDS(UserCollectionConfigContract, collections)
};
// The player has got one more of an item; only its id counts.
struct CollectionItemPrizeContract {
    int collectionId = 0;
    Maybe<CollectionItemContract> userCollectionItem;
    RECORD_FIELDS(CollectionItemPrizeContract, collectionId, userCollectionItem)
};

} // namespace poker::player
