#include "player/gifts/GiftCommands.h"

#include <algorithm>

#include "connection/providers/PokerUserProvider.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"
#include "popup/IPromptManager.h"

namespace poker::player {

void SendGiftCommand::executeInternal() {
    if (!target->isSignedIn()) registerCompleteCallback(bind(this, &SendGiftCommand::showOutcome));
    sentAt_ = foundation::CurrentDateTimeUtil::getServerDateTime();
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
        noteArrival(answer->id, answer->creationDate);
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
        // The signed-in player's own gifts come by a push. A list that was loaded meanwhile has it already.
        if (!target->isSignedIn() && !target->gifts().getGiftById(gift->id)) target->gifts().addGift(gift);
    } catch (...) {
        logger->error("gift {0}, error: {1}", gift->id, currentError()->text());
    }
    dispatchComplete(true);
}

void SendGiftCommand::onError(const connection::OperationError& error) {
    logger->error("error: {0}, gift: {1}, targetUserId: {2}", error.text(), gift->presentId,
                  target->globalUserId());
    CheckedRequestCommand::onError(error);
}

void SendGiftCommand::onTimeOut() {
    logger->error("time out, gift: {0}, targetUserId: {1}", gift->presentId, target->globalUserId());
    dispatchUnclear();
}

connection::RequestBuilder SendGiftCommand::lookUp() {
    return provider->getUserPresents(target->globalUserId());
}

bool SendGiftCommand::onFound(const UserGiftsContract& found) {
    constexpr double CLOCKS_APART = 15'000; // the client's copy of the server's clock may be 10 s ahead
    const auto sent = std::ranges::find_if(found.presents, [&](const UserGiftItemContract& one) {
        return one.presentId == gift->presentId && one.senderId == sender->globalUserId() &&
               !one.creationDate.empty() &&
               foundation::TimeUtil::parseDateFromISO8601(one.creationDate) > sentAt_ - CLOCKS_APART &&
               noteArrival(one.id, one.creationDate);
    });
    if (sent == found.presents.end()) return false;
    const GiftSendContract answer{
        .id = sent->id, .creationDate = sent->creationDate, .displayTill = sent->displayTill};
    onResult(&answer);
    return true;
}

bool SendGiftCommand::noteArrival(int id, const Text& creationDate) {
    return arrived->gifts.emplace(target->globalUserId(), id, creationDate).second;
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
