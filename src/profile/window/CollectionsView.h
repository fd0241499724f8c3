#pragma once

#include "mvc/Mediator.h"
#include "player/collections/CollectionModel.h"
#include "profile/window/CollectionRow.h"
#include "profile/window/ProfilePage.h"

namespace poker {
class Callout;
}

namespace poker::profile {

// What a player has found of each collection.
class CollectionsView final : public ListPage {
public:
    CollectionsView();
    void setCollections(const player::Collections& collections, const Ref<player::UserBaseModel>& user);
    void showCollection(const Ref<player::CollectionModel>& collection);
    void updateCollection(const player::CollectionModel& collection);

private:
    int indexOf(const player::CollectionModel& collection) const;
    void showInfo(const player::Currency& cost, DisplayObject& button);

    Ref<Items<OwnedCollection>> collections_ = make<Items<OwnedCollection>>();
    Ref<Callout> info_;
    Ref<CollectionInfoContent> cost_ = make<CollectionInfoContent>();
};

class CollectionsViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onLoaded(const player::Collections& collections);

    Inject<CollectionsView> view;
    Inject<Injector> injector;
};

} // namespace poker::profile
