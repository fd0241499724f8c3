#include "foundation/Wiring.h"

#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"

namespace poker::chat {

void dressChat(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<ChatBlackListService, ChatUserService>();
    to.looks.add(dressChat);
}

} // namespace poker::chat
