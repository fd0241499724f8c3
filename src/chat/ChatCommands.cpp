#include "chat/ChatCommands.h"

#include "chat/PrivateChatService.h"
#include "connection/providers/ChatProvider.h"
#include "controls/View.h"
#include "popup/IPromptManager.h"

namespace poker::chat {

using controls::phrase;

void SendCommand::onError(const connection::OperationError& error) {
    logger->error("error: {0}", error.text());
    dispatchFail();
}

void SendCommand::dispatchComplete(bool isSuccessful, const Any& data) {
    if (!isSuccessful) prompts->showPrompt(phrase("view.chat.promptSendError"), popup::PromptIcon::ERROR);
    RequestCommand::dispatchComplete(isSuccessful, data);
}

void SendMessageCommand::executeInternal() {
    provider->sendBoardMessage(message->message, message->receiverGlobalId, message->gameTableId)
        .addResponder(responder())
        .timeOut(10)
        .execute();
}

void SendPrivateMessageCommand::executeInternal() {
    provider->sendPrivateMessage(message->message, message->receiverGlobalId)
        .addResponder(responder())
        .timeOut(5)
        .execute();
}

void SendPrivateMessageCommand::onResult(const Json* answer) {
    constexpr int MESSAGES_EXCHANGE = 2;
    if (answer && (*answer)["isComplete"] == Json(false))
        market->open({.openPage = "exchange.caption", .exchangeType = MESSAGES_EXCHANGE});
    dispatchComplete(true);
}

void OpenPrivateChatTopicCommand::execute() {
    if (!chats->getTopicByReceiverGlobalId((*user)->globalUserId())) chats->createNewTopic(*user);
    inbox->open({.openPage = "privatechat.caption", .topicId = (*user)->globalUserId()}, true);
}

} // namespace poker::chat
