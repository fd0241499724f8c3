#pragma once

#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "player/user/UserApplicationModel.h"

namespace poker::session {

// Nothing of a player who leaves stays for the next one.
class DisposeUserApplicationCommand final : public Command {
public:
    void execute() override {
        logger->debug("execute");
        user->empty();
        chatUser->empty();
        blackList->empty();
    }

private:
    Inject<ILogger> logger;
    Inject<player::UserApplicationModel> user;
    Inject<chat::ChatUserService> chatUser;
    Inject<chat::ChatBlackListService> blackList;
};

} // namespace poker::session
