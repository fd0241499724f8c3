#pragma once

#include "connection/messaging/LoadingModel.h"
#include "player/collections/CollectionModel.h"
#include "player/collections/records/CollectionContracts.h"

namespace poker::player {

class CurrencyService;

// All collections there are. Players get copies with their own amounts.
class CollectionsService final : public connection::LoadingModel {
public:
    Promise<CollectionConfigContract> getCollectionsConfig();
    Collections getCopyCollections() const;
    // With the amounts that the server tells.
    Collections getUserCollections(const UserCollectionConfigContract& amounts) const;
    // The name of the collection that an item belongs to; none when there is none.
    Text getNameLocaleIdCollection(const CollectionItemModel& item) const;

private:
    void onConfig(const CollectionConfigContract& config);

    Inject<CurrencyService, LATE> currencies;
    Load<CollectionConfigContract> load_{foundation::Rejected::FORGOTTEN};
    Collections collections_;
};

} // namespace poker::player
