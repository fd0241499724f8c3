#include "foundation/Wiring.h"

#include "chat/BoardChatUsersService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatCommands.h"
#include "chat/ChatUserService.h"
#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"

namespace poker::chat {

void dressChat(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<BoardChatUsersService, ChatBlackListService, ChatUserService, GameChatService,
                          PrivateChatService>();
    to.classes.map<ITableChat>().toSame<GameChatService>();
    to.classes.map<IPrivateChatService>().toSame<PrivateChatService>();
    to.events.map(ChatEvent::SEND_MESSAGE).toCommand<SendMessageCommand>();
    to.events.map(ChatEvent::SEND_PRIVATE_MESSAGE).toCommand<SendPrivateMessageCommand>();
    to.events.map(ChatEvent::OPEN_PRIVATE_CHAT_POPUP).toCommand<OpenPrivateChatTopicCommand>();
    to.looks.add(dressChat);
}

} // namespace poker::chat
