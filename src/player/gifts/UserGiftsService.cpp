#include "player/gifts/UserGiftsService.h"

#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "player/gifts/GiftsService.h"
#include "player/gifts/NotificationGiftReceived.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"

namespace poker::player {

void UserGiftsService::subscribeOnAcceptGift() {
    user_->gifts().giftAddedSignal.add(bind(this, &UserGiftsService::announce));
    provider->acceptGiftListener().addResultHandler(bind(this, &UserGiftsService::onGift)).execute();
}

void UserGiftsService::onGift(const UserGiftItemContract* record) {
    const auto gift =
        record ? catalogue->userGiftModelFromContractFactory(*record) : Ref<UserGiftItemModel>();
    if (!gift) return logger->warn("unknown gift: {0}", record ? Any(*record) : Any());
    if (user_->gifts().getGiftById(gift->id)) return;
    user_->gifts().addGift(gift);
}

void UserGiftsService::announce(const Ref<UserGiftItemModel>& gift) {
    if (users->isApplicationGlobalUserId(gift->senderId)) return;
    const Ref<UserBaseModel> sender = users->getOrCreateUserBaseModel(gift->senderId);
    if (!sender) return logger->error("fail to create sender user model: {0}", gift->senderId);
    sender->getAvatarModel().then(bind(this, [this, sender, gift] {
        notifications->addNotification<NotificationGiftReceived>(sender, gift);
    }));
}

} // namespace poker::player
