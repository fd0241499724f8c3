#include "chat/ChatCommands.h"

#include "chat/PrivateChatService.h"
#include "chat/UnsentMessages.h"
#include "connection/providers/ChatProvider.h"
#include "controls/View.h"
#include "popup/IPromptManager.h"

namespace poker::chat {

using controls::phrase;

void SendCommand::follow(const Text& partnerId, const Text& text) {
    setLimit(2);
    sent_ = unsent->follow(partnerId, text);
}

bool SendCommand::hasArrived() const {
    return sent_->state == UnsentMessage::ARRIVED;
}

void SendCommand::executeInternal() {
    hasArrived() ? dispatchComplete(true) : send();
}

void SendCommand::onError(const connection::OperationError& error) {
    logger->error("error: {0}", error.text());
    dispatchFail();
}

void SendCommand::dispatchComplete(bool isSuccessful, const Any& data) {
    if (!isSuccessful && !hasArrived()) giveUp("view.chat.promptSendError");
    RequestCommand::dispatchComplete(isSuccessful, data);
}

void SendCommand::giveUp(const char* reason) {
    prompts->showPrompt(phrase(reason), popup::PromptIcon::ERROR);
}

void SendMessageCommand::execute() {
    follow("", message->message);
}

void SendMessageCommand::send() {
    provider->sendBoardMessage(message->message, message->receiverGlobalId, message->gameTableId)
        .addResponder(responder())
        .timeOut(10)
        .execute();
}

void SendMessageCommand::onResult(const Json*) {
    unsent->confirm(*sent_);
    dispatchComplete(true);
}

void SendPrivateMessageCommand::execute() {
    follow(message->receiverGlobalId, message->message);
}

void SendPrivateMessageCommand::send() {
    provider->sendPrivateMessage(message->message, message->receiverGlobalId)
        .addResponder(responder())
        .timeOut(5)
        .execute();
}

void SendPrivateMessageCommand::onResult(const Json* answer) {
    constexpr int MESSAGES_EXCHANGE = 2;
    const bool hasNoEnvelope = answer && (*answer)["isComplete"] == Json(false);
    if (!hasNoEnvelope) {
        unsent->confirm(*sent_);
    } else if (!hasArrived()) {
        giveUp("view.chat.noEnvelopes");
        market->open({.openPage = "exchange.caption", .exchangeType = MESSAGES_EXCHANGE});
    }
    dispatchComplete(true);
}

void SendPrivateMessageCommand::giveUp(const char* reason) {
    SendCommand::giveUp(reason);
    unsent->keep(sent_);
}

void OpenPrivateChatTopicCommand::execute() {
    if (!chats->getTopicByReceiverGlobalId((*user)->globalUserId())) chats->createNewTopic(*user);
    inbox->open({.openPage = "privatechat.caption", .topicId = (*user)->globalUserId()}, true);
}

} // namespace poker::chat
