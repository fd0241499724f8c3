#include "profile/window/GiftsView.h"

#include "assets/resources/ResourceService.h"
#include "player/gifts/UserGiftsModel.h"

namespace poker::profile {

using player::UserBaseModel;
using player::UserGiftItemModel;

void GiftReceivedViewListItemRenderer::initialize() {
    setMaxColumnCount(GiftsView::COLUMNS_COUNT);
    picture_->setBackgroundSkin(picture("circle_shadow"));
    add(picture_, {.center = 0, .middle = 0, .percentWidth = 85, .percentHeight = 85});
}

GiftsView::GiftsView() {
    list().setArrangement({.columns = COLUMNS_COUNT});
    showRows<GiftReceivedViewListItemRenderer>(list(), gifts_, [this](auto& tile) {
        tile.setHeight(explicitWidth() / COLUMNS_COUNT); // as wide as high
    });
}

void GiftsView::setGifts(const std::vector<ReceivedGift>& gifts) {
    gifts_->reset(gifts);
    checkEmpty();
    list().scrollToBegin();
}

void GiftsView::addNewGift(const ReceivedGift& gift) {
    gifts_->addAt(gift, 0);
    checkEmpty();
}

void GiftsView::removeGift(const Ref<UserGiftItemModel>& gift) {
    if (gifts_->removeFirst([&](const auto& shown) { return shown.gift->id == gift->id; })) checkEmpty();
}

void GiftsViewMediator::initialize() {
    const Ref<UserBaseModel> user = view->data.user;
    view->list().listen(GiftReceivedViewListItemRenderer::TAPPED, this, [this](const ReceivedGift& tapped) {
        receivedGift->open({.gift = tapped.gift, .userOwner = view->data.user});
    });
    user->gifts().giftAddedSignal.add(
        bind(this, [this](const Ref<UserGiftItemModel>& gift) { view->addNewGift(withPicture(gift)); }));
    user->gifts().giftDeletedSignal.add(
        bind(this, [this](const Ref<UserGiftItemModel>& gift) { view->removeGift(gift); }));
    view->setShowLoadingBar(true);
    user->getGifts(!user->isInvalid(UserBaseModel::INVALIDATION_FLAG_GIFTS))
        .then(bind(this, &GiftsViewMediator::onLoaded), bind(this, [this] { showLoadError(*view); }));
}

void GiftsViewMediator::onLoaded() {
    const Ref<UserBaseModel> user = view->data.user;
    user->validate(UserBaseModel::INVALIDATION_FLAG_GIFTS);
    std::vector<ReceivedGift> gifts;
    for (const auto& gift : user->gifts().gifts())
        gifts.push_back(withPicture(gift));
    view->setShowLoadingBar(false);
    view->setGifts(gifts);
}

ReceivedGift GiftsViewMediator::withPicture(const Ref<UserGiftItemModel>& gift) const {
    return {gift, resources->getAverageGiftURL(std::string(gift->iconUrl))};
}

} // namespace poker::profile
