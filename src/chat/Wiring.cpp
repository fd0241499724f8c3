#include "foundation/Wiring.h"

#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"

namespace poker::chat {

void wire(foundation::Wiring& to) {
    to.classes.singletons<ChatBlackListService, ChatUserService>();
}

} // namespace poker::chat
