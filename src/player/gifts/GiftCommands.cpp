#include "player/gifts/GiftCommands.h"

#include "connection/messaging/Builders.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"
#include "popup/IPromptManager.h"

namespace poker::player {

void SendGiftCommand::executeInternal() {
    if (!target->isSignedIn()) registerCompleteCallback(bind(this, &SendGiftCommand::showOutcome));
    provider->sendPresent(target->globalUserId(), gift->presentId, gift->message, gift->visibility)
        .addResponder(responder())
        .timeOut(10)
        .execute();
}

void SendGiftCommand::onResult(const GiftSendContract* answer) {
    if (answer) {
        gift->id = answer->id;
        gift->creationDate = answer->creationDate;
        gift->displayTill = answer->displayTill;
    }
    // The server has taken it: whatever fails from here on, it is sent.
    UserProfileModel& profile = sender->profile();
    try {
        if (!answer) throw Error("The answer is empty");
        profile.setReputation(profile.reputation() + answer->reputationGain);
    } catch (...) {
        logger->error("addReputation error: {0}, contract: {1}", currentError()->text(),
                      answer ? Any(*answer) : Any());
    }
    try {
        // The signed-in player's own gifts come by a push.
        if (!target->isSignedIn()) target->gifts().addGift(gift);
    } catch (...) {
        logger->error("gift {0}, error: {1}", gift->id, currentError()->text());
    }
    dispatchComplete(true);
}

void SendGiftCommand::onError(const connection::OperationError& error) {
    logger->error("error: {0}, gift: {1}, targetUserId: {2}", error.text(), gift->presentId,
                  target->globalUserId());
    dispatchComplete(false);
}

void SendGiftCommand::onTimeOut() {
    logger->error("time out, gift: {0}, targetUserId: {1}", gift->presentId, target->globalUserId());
    dispatchComplete(false);
}

void SendGiftCommand::showOutcome(bool isSent) {
    constexpr std::size_t LONGEST_NAME = 20;
    prompts->showPrompt(locale->getPhrase(isSent ? "prompt.gifts.sendComplete" : "prompt.gifts.sendFail",
                                          foundation::truncate(target->nickName(), LONGEST_NAME)),
                        isSent ? popup::PromptIcon::CONFIRM : popup::PromptIcon::ERROR);
}

void DeleteUserGiftCommand::executeInternal() {
    provider->deletePresent({gift->id}).addResponder(responder()).timeOut(5).execute();
}

void DeleteUserGiftCommand::onResult(const Json*) {
    logger->debug("result");
    dispatchComplete(true);
}

} // namespace poker::player
