#include "player/gifts/GiftsService.h"

#include <algorithm>

#include "connection/providers/PokerUserProvider.h"
#include "player/currencies/CurrencyService.h"
#include "player/user/UserApplicationModel.h"

namespace poker::player {

namespace {
Ref<UserGiftItemModel> ofCatalogue(const GiftItemModel& item) {
    const auto gift = make<UserGiftItemModel>();
    gift->presentId = item.presentId;
    gift->caption = item.caption;
    gift->iconUrl = item.iconUrl;
    gift->displayDurationHours = item.displayDurationHours;
    gift->vip = item.vip;
    return gift;
}
} // namespace

Promise<GiftsConfigVectorContract> GiftsService::getGiftsConfig() {
    return loadCatalogue(
        load_,
        {.ask = ask(&connection::PokerUserProvider::getPresentsConfig),
         .isValid = [](const GiftsConfigVectorContract& answer) { return !answer.presentsList.empty(); },
         .failure = "Fail to load gifts"},
        bind(this, &GiftsService::onConfig));
}

void GiftsService::onConfig(const GiftsConfigVectorContract& config) {
    for (const GiftItemContract& record : config.presentsList) {
        if (!record.visible) continue;
        const auto gift = make<GiftItemModel>();
        gift->presentId = record.presentId;
        gift->category = record.category;
        gift->caption = record.caption;
        gift->iconUrl = record.iconUrl;
        gift->displayDurationHours = record.displayDurationH;
        gift->currency = currencies->getCurrency(record.purchaseCurrency, record.purchaseCost);
        gift->vip = record.vip;
        gifts_.push_back(gift);
        categories_.push_back(gift->category);
    }
    std::sort(categories_.begin(), categories_.end());
    categories_.erase(std::unique(categories_.begin(), categories_.end()), categories_.end());
}

std::vector<int> GiftsService::validGiftsCategory() const {
    std::vector<int> valid;
    std::copy_if(categories_.begin(), categories_.end(), std::back_inserter(valid),
                 [](int category) { return category >= 1 && category <= 7; });
    return valid;
}

std::vector<Ref<GiftItemModel>> GiftsService::getGiftsByCategory(int category) const {
    std::vector<Ref<GiftItemModel>> found;
    std::copy_if(gifts_.begin(), gifts_.end(), std::back_inserter(found),
                 [category](const auto& gift) { return gift->category == category; });
    return found;
}

Ref<GiftItemModel> GiftsService::getGiftById(int presentId) const {
    for (const Ref<GiftItemModel>& gift : gifts_) {
        if (gift->presentId == presentId) return gift;
    }
    return {};
}

Ref<UserGiftItemModel> GiftsService::userGiftModelFromContractFactory(
    const UserGiftItemContract& record) const {
    const Ref<GiftItemModel> item = getGiftById(record.presentId);
    if (!item) return {};
    const Ref<UserGiftItemModel> gift = ofCatalogue(*item);
    gift->id = record.id;
    gift->visibility = record.visibility;
    gift->senderId = record.senderId;
    gift->nickName = record.nickname;
    gift->message = record.message;
    gift->creationDate = record.creationDate;
    gift->displayTill = record.displayTill;
    return gift;
}

Ref<UserGiftItemModel> GiftsService::getUserGiftItemModelFactory(const GiftItemModel& item, int visibility,
                                                                 const Text& message) const {
    const Ref<UserGiftItemModel> gift = ofCatalogue(item);
    gift->visibility = visibility;
    gift->message = message;
    gift->senderId = user->globalUserId();
    gift->nickName = user->nickName();
    return gift;
}

} // namespace poker::player
