#pragma once

#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "user/UserApplicationModel.h"

namespace poker::user {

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
    Inject<UserApplicationModel> user;
    Inject<chat::ChatUserService> chatUser;
    Inject<chat::ChatBlackListService> blackList;
};

} // namespace poker::user
