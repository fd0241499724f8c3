/*
 * Declares the row of the collections page, the parts it is made of and the provider that fills
 * it. An OwnedCollection pairs the collection with its player, because what the row offers depends
 * on whether that player is the signed-in one. The row has setters for its looks and events for
 * its taps, and the provider makes the decisions in between.
 */
#pragma once

#include "controls/RemoteImage.h"
#include "controls/View.h"
#include "kit/Rows.h"
#include "kit/Tap.h"
#include "mvc/Injector.h"
#include "player/collections/CollectionModel.h"

namespace poker::assets {
class ResourceService;
}
namespace poker::player {
class UserApplicationModel;
class UserBaseModel;
} // namespace poker::player
namespace poker::popup {
class IPromptManager;
class PopupManager;
} // namespace poker::popup

namespace poker::profile {

class CurrencyContainer;

// A collection, and whose it is.
struct OwnedCollection {
    Ref<player::CollectionModel> collectionModel;
    // Decides what the row offers: the exchange and the info button are for the signed-in player's
    // own collections.
    Ref<player::UserBaseModel> userBaseModel;
};

// One item of a collection, dim while its player has none.
class CollectionItemView final : public Styled<CollectionItemView, LayoutGroup> {
public:
    CollectionItemView();
    void setPicture(const Text& url) { picture_->setUrl(url); }
    // Zero dims the picture and removes the count; any other amount restores both.
    void setAmount(unsigned amount);
    // Empties the slot but leaves its alpha, which the next setAmount() sets.
    void clear();

private:
    Ref<controls::RemoteImage> picture_ = make<controls::RemoteImage>();
    Ref<Label> amount_;
    Ref<Tap> tap_ = make<Tap>(*this);
};

// What a whole collection is worth.
class CollectionInfoContent final : public Styled<CollectionInfoContent, LayoutGroup> {
public:
    CollectionInfoContent();
    void setExchangeCost(const player::Currency& currency);

private:
    Ref<CurrencyContainer> cost_;
};

class CollectionViewListItemRenderer final : public RowOf<CollectionViewListItemRenderer, OwnedCollection> {
public:
    // The number of slots in a row, which also divides its width. Items beyond it are not
    // displayed, and spare slots stay empty.
    static constexpr int ITEMS_IN_COLLECTION = 5;
    static constexpr EventName<ControlEvent> EXCHANGE_TRIGGERED{"exchange_triggered"};
    static constexpr EventName<ControlEvent, Ref<player::CollectionItemModel>> ITEM_TRIGGERED{
        "item_triggered"};
    // With the button, for the answer to point at.
    static constexpr EventName<ControlEvent, Ref<DisplayObject>> INFO_TRIGGERED{"info_triggered"};

    void setModel(const player::CollectionModel& collection);
    void setPicture(std::size_t item, const std::string& url);
    // Changes the amounts alone, so after an exchange the pictures needn't be loaded again.
    void updateCollectionItems(const player::CollectionModel& collection);
    void setInfoShown(bool isShown) { info_->setVisible(isShown); }
    void setExchangeShown(bool isShown) { exchange_->setVisible(isShown); }
    // Also dims the button, in contrast to setExchangeShown(), which takes it away.
    void setExchangeEnabled(bool isEnabled);

private:
    void initialize() override;
    void onItem(std::size_t index);

    Ref<Label> name_;
    Ref<Button> info_ = make<Button>("", "theme_style_name_button_collections_info");
    Ref<Button> exchange_ = make<Button>(phrase("popups.userProfilePopup.collections.exchange"),
                                         "theme_style_name_button_action_blue");
    // Filled once in initialize() and reused for the collections that the row shows later; a
    // slot's index is the item's index.
    std::vector<Ref<CollectionItemView>> items_;
};

// What a row does for the player whose collection it shows.
class CollectionViewListItemRendererDataProvider final
    : public BaseItemRendererDataProvider<CollectionViewListItemRenderer> {
    void initialize() override;
    void show() override;
    // Takes its answer from the model, so it can be called after any change of it, in any order.
    void checkExchange();
    void exchange();
    void onItem(const Ref<player::CollectionItemModel>& tapped);

    Inject<assets::ResourceService> resources;
    // The signed-in player, who makes the exchange and raises its results, whereas the row's user
    // may be somebody else.
    Inject<player::UserApplicationModel> me;
    Inject<popup::PopupManager> popups;
    Inject<popup::IPromptManager> prompts;
};

} // namespace poker::profile
