#include "player/respects/UserRespectsService.h"

#include "connection/messaging/Builders.h"
#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "player/respects/NotificationRespectReceived.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"

namespace poker::player {

void UserRespectsService::subscribeOnRespectsUpdate() {
    provider->subscribeRoomUpdate().execute();
    provider->respectsUpdateListener()
        .addResultHandler(bind(this, &UserRespectsService::onRespect))
        .execute();
}

void UserRespectsService::subscribeOnAvailableRespectsUpdate() {
    provider->availableRespectsUpdateListener()
        .addResultHandler(bind(this, &UserRespectsService::onAvailable))
        .execute();
}

void UserRespectsService::onAvailable(const UserAvailableRespectsContract* available) {
    if (available) user_->updateAvailableRespectsAmount(available->amount);
}

void UserRespectsService::onRespect(const GameRespectsContract* respect) {
    if (!respect || !users->hasUser(respect->receiverId)) return;
    users->retainUser(respect->receiverId)->updateRespects(respect->receiverRespectsAmount);
    eventDispatcher->raise(UserEvent::RESPECT_RECEIVED, *respect);
    if (!users->isApplicationGlobalUserId(respect->receiverId)) return;
    const Ref<UserBaseModel> sender = users->getOrCreateUserBaseModel(respect->senderId);
    if (!sender) return;
    sender->getAvatarModel().then(
        bind(this, [this, sender] { notifications->addNotification<NotificationRespectReceived>(sender); }));
}

void SendRespectCommand::execute() {
    setLimit(2);
    user->updateAvailableRespectsAmount(user->respects().availableAmount() - 1);
}
void SendRespectCommand::executeInternal() {
    provider->sendRespect(user->globalUserId(), receiver->globalUserId()).addResponder(responder()).execute();
}
void SendRespectCommand::onResult(const Json*) {
    logger->debug("complete");
    dispatchComplete(true);
}

void BuyRespectsCommand::execute() {
    setLimit(2);
    pending->follow(*this, UserEvent::BUY_RESPECTS);
}
void BuyRespectsCommand::executeInternal() {
    provider->buyRespects(purchase->goldCoins, user->globalUserId())
        .addResponder(responder())
        .timeOut(5)
        .execute();
}
void BuyRespectsCommand::onResult(const Json*) {
    logger->debug("complete");
    dispatchComplete(true);
}

} // namespace poker::player
