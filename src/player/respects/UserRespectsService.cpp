#include "player/respects/UserRespectsService.h"

#include "connection/messaging/Builders.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "notifications/NotificationService.h"
#include "player/respects/NotificationRespectReceived.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"
#include "popup/IPromptManager.h"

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
    const Ref<UserBaseModel> receiver = users->retainUser(respect->receiverId);
    receiver->updateRespects(respect->receiverRespectsAmount);
    const auto event = makeEvent(UserEvent::RESPECT_RECEIVED, *respect);
    eventDispatcher->dispatch(*event);
    if (!event->isStopped() && users->isApplicationGlobalUserId(respect->senderId)) {
        constexpr std::size_t LONGEST_NAME = 20;
        prompts->showPrompt(locale->getPhrase("prompt.respects.sendComplete",
                                              foundation::truncate(receiver->nickName(), LONGEST_NAME)),
                            popup::PromptIcon::CONFIRM);
    }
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
