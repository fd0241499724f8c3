#include "session/sequences/PlayerEnd.h"

#include "ads/AdsOfPlayer.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "chat/PrivateChatService.h"
#include "game/flow/Interruption.h"
#include "market/MarketService.h"
#include "player/friends/FriendsService.h"
#include "player/tops/UserTopService.h"
#include "player/user/UserApplicationModel.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::session {

void PlayerEnd::stop() {
    privateChat->unSubscribe();
    privateChat->removeAllTopics();
    ads->dispose();
    market->dispose();
}

void PlayerEnd::empty() {
    registration->destroyTourneyModel();
    interruption->end();
    friends->empty();
    user->empty();
    chatUser->empty();
    blackList->empty();
    tops->forget();
}

} // namespace poker::session
