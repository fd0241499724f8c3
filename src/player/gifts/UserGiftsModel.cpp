#include "player/gifts/UserGiftsModel.h"

#include <algorithm>

#include "connection/providers/PokerUserProvider.h"
#include "player/gifts/GiftCommands.h"
#include "player/gifts/GiftsService.h"
#include "player/user/UserBaseModel.h"

namespace poker::player {

Ref<UserGiftItemModel> UserGiftsModel::getGiftById(int id) const {
    for (const Ref<UserGiftItemModel>& gift : gifts_) {
        if (gift->id == id) return gift;
    }
    return {};
}

Promise<UserGifts> UserGiftsModel::getGifts(bool fromCache) {
    return load<UserGifts, UserGiftsContract>(
        load_, fromCache,
        {.ask = ask(&connection::PokerUserProvider::getUserPresents, userId()),
         .take =
             [this](const UserGiftsContract& answer) {
                 UserGifts gifts;
                 for (const UserGiftItemContract& record : answer.presents) {
                     if (const auto gift = catalogue->userGiftModelFromContractFactory(record))
                         gifts.push_back(gift);
                 }
                 return gifts;
             },
         .failure = "Fail to get user gifts"},
        bind(this, [this](const UserGifts& loaded) {
            if (loaded.empty()) return;
            gifts_ = loaded;
            updateAllGifts.dispatch(gifts_);
        }));
}

void UserGiftsModel::sendGift(const Ref<UserGiftItemModel>& gift) {
    directCommandMap->run<SendGiftCommand>(Ref<UserBaseModel>(user()), gift);
}

void UserGiftsModel::addGift(const Ref<UserGiftItemModel>& gift) {
    if (getGiftById(gift->id)) throw Error("Gift already added");
    gifts_.insert(gifts_.begin(), gift);
    giftAddedSignal.dispatch(gift);
}

void UserGiftsModel::deleteGift(const Ref<UserGiftItemModel>& deleted) {
    // Found by its id: a view may hold an older model of this gift, from before the list was loaded.
    const Ref<UserGiftItemModel> gift = getGiftById(deleted->id);
    if (!gift) throw Error("User gift for delete is not found");
    std::erase(gifts_, gift);
    giftDeletedSignal.dispatch(gift);
    directCommandMap->run<DeleteUserGiftCommand>(gift);
}

} // namespace poker::player
