#include "session/sequences/PlayerEnd.h"

#include "ads/AdsOfPlayer.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "notifications/NotificationService.h"
#include "player/user/UserApplicationModel.h"

namespace poker::session {

void PlayerEnd::stop() {
    ads->dispose();
}

void PlayerEnd::empty() {
    user->empty();
    chatUser->empty();
    blackList->empty();
}

void PlayerEnd::forget() {
    notifications->removeAllNotification();
}

} // namespace poker::session
