#include "foundation/Wiring.h"

#include "chat/BoardChatUsersService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatCommands.h"
#include "chat/ChatUserService.h"
#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"
#include "chat/UnsentMessages.h"
#include "chat/view/ChatView.h"
#include "chat/view/PopupAddToBlackListView.h"
#include "chat/view/PopupChatClaimView.h"
#include "chat/view/PrivateChatView.h"

namespace poker::chat {

void dressChat(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<BoardChatUsersService, ChatBlackListService, ChatUserService, GameChatService,
                          PrivateChatService, UnsentMessages>();
    to.classes.map<ITableChat>().toSame<GameChatService>();
    to.classes.map<IPrivateChatService>().toSame<PrivateChatService>();
    to.events.map(ChatEvent::SEND_MESSAGE).toCommand<SendMessageCommand>();
    to.events.map(ChatEvent::SEND_PRIVATE_MESSAGE).toCommand<SendPrivateMessageCommand>();
    to.events.map(ChatEvent::OPEN_PRIVATE_CHAT_POPUP).toCommand<OpenPrivateChatTopicCommand>();
    to.classes.map<MessageCallout>().toNew();
    to.views.map<ChatView>().toMediator<ChatViewMediator>();
    to.views.map<ChatBoardUsersListPopupContent>().toMediator<ChatBoardUsersListPopupContentMediator>();
    to.views.map<InputComponent>().toMediator<InputComponentMediator>();
    to.views.map<PrivateChatView>().toMediator<PrivateChatViewMediator>();
    to.views.map<PopupChatClaimView>().toMediator<PopupChatClaimViewMediator>();
    to.views.map<PopupAddToBlackListView>().toMediator<PopupAddToBlackListViewMediator>();
    to.looks.add(dressChat);
}

} // namespace poker::chat
