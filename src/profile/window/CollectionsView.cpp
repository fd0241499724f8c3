/*
 * Lists the collections of a player and explains what one is worth in a callout beside its info
 * button. The mediator loads the collections, fills the view and scrolls to the one that the
 * profile was opened for, if there is one. On the signed-in player's own page it then refreshes
 * single rows as items are won. The view finds a collection by its id for both purposes.
 */
#include "profile/window/CollectionsView.h"

#include "kit/Callout.h"
#include "player/UserEvent.h"
#include "player/collections/UserCollectionsModel.h"

namespace poker::profile {

using player::CollectionModel;
using player::Collections;
using player::UserBaseModel;
using player::UserEvent;

CollectionsView::CollectionsView() {
    list().setArrangement({.gap = DEFAULT_INDENT});
    list().setSelectable(false);
    // The row divides this width among its items, so it must be given one explicitly.
    showRows<CollectionViewListItemRenderer>(list(), collections_,
                                             [this](auto& row) { row.setWidth(explicitWidth()); });
    listen(CollectionViewListItemRenderer::INFO_TRIGGERED, this,
           [this](const Ref<DisplayObject>& button, ControlEvent& event) {
               // The event has bubbled up from a row, so its target is that row; the cast throws
               // if anything else raised it.
               const auto& row = dynamic_cast<const CollectionViewListItemRenderer&>(*event.target());
               showInfo(*row.item().collectionModel->currency, *button);
           });
    list().listen(controls::CustomList::SCROLL_START, this, [this] {
        // The callout points at a button that is about to move away. Until the first question
        // there is none to close.
        if (info_) info_->close();
    });
}

void CollectionsView::showInfo(const player::Currency& cost, DisplayObject& button) {
    // Made at the first question and kept, so later ones just change the cost and the button it
    // points at.
    if (!info_) {
        info_ = make<Callout>();
        info_->setStyleName("style_name_callout");
        info_->setSides({IconPosition::RIGHT});
        info_->setClosingTouches(true, true);
    }
    cost_->setExchangeCost(cost);
    info_->open(cost_, button);
}

void CollectionsView::setCollections(const Collections& collections, const Ref<UserBaseModel>& user) {
    std::vector<OwnedCollection> owned;
    for (const auto& collection : collections)
        owned.push_back({collection, user});
    collections_->reset(owned);
}

int CollectionsView::indexOf(const CollectionModel& collection) const {
    // Compared by id and not by reference, so another object for the same collection is found too.
    // Callers take a negative result as not found.
    return collections_->indexOf(
        [&](const OwnedCollection& owned) { return owned.collectionModel->id == collection.id; });
}

void CollectionsView::showCollection(const Ref<CollectionModel>& collection) {
    // A profile may be opened without a collection in mind; then the list stays where it is.
    const int index = collection ? indexOf(*collection) : -1;
    if (index >= 0) list().scrollToIndex(index);
}

void CollectionsView::updateCollection(const CollectionModel& collection) {
    const int index = indexOf(collection);
    // A collection that isn't in the list is passed over.
    if (index >= 0) collections_->updateAt(static_cast<std::size_t>(index));
}

void CollectionsViewMediator::initialize() {
    // Comes before the loading, so that the rows have their providers when the collections arrive.
    controls::provideRows<CollectionViewListItemRendererDataProvider>(view->list(), *injector);
    view->setShowLoadingBar(true);
    view->data.user->getCollections().then(bind(this, &CollectionsViewMediator::onLoaded),
                                           bind(this, [this] { showLoadError(*view); }));
}

void CollectionsViewMediator::onLoaded(const Collections& collections) {
    const popup::ProfileOpening& opening = view->data;
    view->setShowLoadingBar(false);
    view->setCollections(collections, opening.user);
    // Needs the collections in place, as it looks up the index among them.
    view->showCollection(opening.collectionModel);
    // Won items are of interest just on one's own page; on another player's the listener isn't
    // added.
    if (!opening.user->isSignedIn()) return;
    opening.user->listen(
        UserEvent::ON_COLLECTION_ITEM_ADDED, this,
        [this](const player::CollectionProgress& won) { view->updateCollection(*won.collectionModel); });
}

} // namespace poker::profile
