#pragma once

#include "mvc/Command.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::ads {
class AdsOfPlayer;
}
namespace poker::chat {
class ChatBlackListService;
class ChatUserService;
class PrivateChatService;
} // namespace poker::chat
namespace poker::game {
class Interruption;
}
namespace poker::market {
class MarketService;
}
namespace poker::player {
class FriendsService;
class UserApplicationModel;
class UserTopService;
} // namespace poker::player
namespace poker::tourney {
class SnGTourneyGameService;
}

namespace poker::session {

// Nothing of a player who leaves stays for the next one, whether he logs out or his start has failed. A
// feature that keeps something of him adds its line. Only his notices and unsent messages stay until the
// sign-in page shows.
class PlayerEnd : public Object {
public:
    // First of all: what still runs for him.
    void stop();
    // Once the server is left: what is known of him.
    void empty();

private:
    Inject<ads::AdsOfPlayer> ads;
    Inject<market::MarketService> market;
    Inject<player::FriendsService> friends;
    Inject<player::UserApplicationModel> user;
    Inject<chat::ChatUserService> chatUser;
    Inject<chat::ChatBlackListService> blackList;
    Inject<chat::PrivateChatService> privateChat;
    Inject<player::UserTopService> tops;
    Inject<tourney::SnGTourneyGameService> registration;
    Inject<game::Interruption> interruption;
};

class DisposeUserApplicationCommand final : public Command {
public:
    void execute() override {
        logger->debug("execute");
        end->empty();
    }

private:
    Inject<ILogger> logger;
    Inject<PlayerEnd> end;
};

} // namespace poker::session
