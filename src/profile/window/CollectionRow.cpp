/*
 * Draws a player's collection as a row of items under a header and lets its owner exchange it. The
 * row knows no services: it raises events for a tapped item, the exchange and the question what
 * the collection is worth. Its data provider fills it, loads the pictures, and handles the first
 * two events; the third bubbles up to the page. For the signed-in player the provider also listens
 * to the outcome of exchanges, since that changes the amounts and whether the button may be used.
 */
#include "profile/window/CollectionRow.h"

#include "assets/resources/ResourceService.h"
#include "foundation/format/NumberFormatter.h"
#include "player/UserEvent.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPromptManager.h"
#include "popup/PopupManager.h"
#include "profile/CurrencyContainer.h"
#include "profile/window/ProfilePage.h"
#include "profile/window/ZoomPopups.h"

namespace poker::profile {

using player::CollectionItemModel;
using player::CollectionModel;
using player::UserEvent;

CollectionItemView::CollectionItemView() {
    setSolid(true);
    picture_->setBackgroundSkin(picture("circle_shadow"));
    add(picture_, {.left = 3, .right = 3, .top = 3, .bottom = 3});
    amount_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_medium_while_bitmap"),
                  {.right = 3, .bottom = 3});
}

void CollectionItemView::setAmount(unsigned amount) {
    constexpr double DIM = 0.3;
    // An item that the player lacks stays visible but faint, and has no count: 0 gives an empty
    // label, 3 gives "x3".
    picture_->setAlpha(amount > 0 ? 1 : DIM);
    amount_->setText(amount > 0 ? "x" + std::to_string(amount) : "");
}

void CollectionItemView::clear() {
    picture_->setUrl({});
    amount_->setText("");
}

CollectionInfoContent::CollectionInfoContent() {
    setLayout(Row{.gap = GAP, .padding = GAP});
    add(phrase("popups.userProfilePopup.collections.exchangeCost"));
    cost_ = add(make<CurrencyContainer>());
}

void CollectionInfoContent::setExchangeCost(const player::Currency& currency) {
    cost_->setCurrency(currency.id);
    cost_->setText(foundation::NumberFormatter::format(currency.amount));
}

void CollectionViewListItemRenderer::initialize() {
    constexpr assets::Size HEADER{28, 22};
    const auto header = add(make<LayoutGroup>(), {.left = 0, .right = 0, .top = 0, .height = HEADER});
    header->setBackgroundSkin(tiles());
    name_ = header->add(make<Label>("", "style_label_myriad_pro_condensed_medium_mint_styles"),
                        {.left = DEFAULT_INDENT, .middle = 0});
    header->add(info_, {.left = DEFAULT_INDENT, .after = name_, .middle = 0});
    header->add(exchange_, {.right = TINY_INDENT, .top = TINY_INDENT, .bottom = TINY_INDENT});
    // Bubbles, because the page outside the row answers it, and takes the button along as the
    // place to point at.
    info_->listen(ControlEvent::TRIGGERED, this,
                  [this] { raiseBubbling(INFO_TRIGGERED, Ref<DisplayObject>(info_)); });
    exchange_->setCountsOnce();
    exchange_->listen(ControlEvent::TRIGGERED, this, [this] { raise(EXCHANGE_TRIGGERED); });

    // Five squares share the width, so a row 500 wide has items of 100. The width must have been
    // set before this runs.
    const double side = explicitWidth() / ITEMS_IN_COLLECTION;
    const auto items = add(Row{}, {.left = 0, .top = GAP, .below = header});
    for (std::size_t i = 0; i < ITEMS_IN_COLLECTION; ++i) {
        const auto item = items->add(make<CollectionItemView>(), {.width = side, .height = side});
        // The index is captured by value, as the loop's variable is gone when the tap comes.
        item->listen(ControlEvent::TRIGGERED, this, [this, i] { onItem(i); });
        items_.push_back(item);
    }
}

void CollectionViewListItemRenderer::onItem(std::size_t index) {
    const CollectionModel& collection = *item().collectionModel;
    // A slot past the end of a short collection has nothing to raise.
    if (index < collection.items.size()) raise(ITEM_TRIGGERED, collection.items[index]);
}

void CollectionViewListItemRenderer::setModel(const CollectionModel& collection) {
    name_->setText(phrase(std::string(collection.nameLocaleId)));
    updateCollectionItems(collection);
    // Rows are reused, so slots that this collection doesn't fill must lose what an earlier one
    // left there: with three items, slots 3 and 4 are cleared.
    for (std::size_t i = collection.items.size(); i < items_.size(); ++i)
        items_[i]->clear();
}

void CollectionViewListItemRenderer::setPicture(std::size_t item, const std::string& url) {
    if (item < items_.size()) items_[item]->setPicture(url);
}

void CollectionViewListItemRenderer::updateCollectionItems(const CollectionModel& collection) {
    // Bounded by both sizes, as a collection may have fewer or more items than the row has slots.
    for (std::size_t i = 0; i < std::min(items_.size(), collection.items.size()); ++i)
        items_[i]->setAmount(collection.items[i]->amount);
}

void CollectionViewListItemRenderer::setExchangeEnabled(bool isEnabled) {
    constexpr double DIM = 0.5;
    exchange_->setEnabled(isEnabled);
    exchange_->setAlpha(isEnabled ? 1 : DIM);
}

void CollectionViewListItemRendererDataProvider::initialize() {
    using Row = CollectionViewListItemRenderer;
    row().listen(Row::EXCHANGE_TRIGGERED, this, [this] { exchange(); });
    row().listen(Row::ITEM_TRIGGERED, this,
                 [this](const Ref<CollectionItemModel>& tapped) { onItem(tapped); });
}

// Runs for the collection that the row now has. Pictures and amounts are set for any player; the
// info button and the news of exchanges are for the owner.
void CollectionViewListItemRendererDataProvider::show() {
    const CollectionModel& collection = *item().collectionModel;
    row().setModel(collection);
    for (std::size_t i = 0; i < collection.items.size(); ++i)
        row().setPicture(i, resources->getSmallCollectionURL(std::string(collection.items[i]->itemIconURL)));
    const bool isMine = item().userBaseModel->isSignedIn();
    row().setInfoShown(isMine);
    checkExchange();
    if (!isMine) return;
    // Held by shown_, as these listeners concern the collection now in the row and not the row for
    // good.
    shown_.listen(*me, UserEvent::ON_EXCHANGE_COLLECTIONS_COMPLETE, [this](int id) {
        // The event comes from the user and tells of any of his collections, so the id picks out
        // this one.
        if (id != item().collectionModel->id) return;
        row().updateCollectionItems(*item().collectionModel);
        checkExchange();
    });
    shown_.listen(*me, UserEvent::ON_EXCHANGE_COLLECTIONS_ERROR, [this](const Ref<CollectionModel>& failed) {
        // A failed exchange leaves the amounts as they were, so just the button is brought up to
        // date.
        if (failed->id == item().collectionModel->id) checkExchange();
    });
}

// Two separate questions: the button is shown to an owner who has all items, and enabled unless an
// exchange is under way.
void CollectionViewListItemRendererDataProvider::checkExchange() {
    row().setExchangeShown(item().userBaseModel->isSignedIn() && item().collectionModel->isAllCollected());
    row().setExchangeEnabled(!item().collectionModel->isExchanging);
}

void CollectionViewListItemRendererDataProvider::exchange() {
    me->exchangeCollection(item().collectionModel);
    // Read again right after the request, so that the button is disabled while the model reports
    // an exchange; the two events above refresh it later.
    checkExchange();
}

void CollectionViewListItemRendererDataProvider::onItem(const Ref<CollectionItemModel>& tapped) {
    // A dim item does not react, whoever owns it.
    if (!tapped->isCollected()) return;
    if (item().userBaseModel->isSignedIn()) {
        popups->showPopup<PopupCollectionItemView>(tapped);
    } else {
        prompts->showPrompt(phrase("prompt.collections.warningTitle"), popup::PromptIcon::INFO);
    }
}

} // namespace poker::profile
