#include "player/friends/FriendshipCommands.h"

#include "notifications/NotificationService.h"
#include "player/friends/FriendNotifications.h"
#include "player/friends/FriendsLoading.h"
#include "player/friends/FriendsService.h"
#include "player/user/UserApplicationModel.h"

namespace poker::player {

void AcceptFriendshipCommand::prepare() {
    add<GetOneFriendUserInfoCommand>().withPayloads(asking.ref());
}
void AcceptFriendshipCommand::execute() {
    friends->acceptFriendship(asking.ref());
}

void DeclineFriendshipCommand::execute() {
    friends->declineFriendship(globalUserId);
}

void AskOurFriendshipCommand::execute() {
    asking->userModel()->getAvatarModel().then(
        bind(this,
             [this] {
                 notifications->addNotification<NotificationAskOurFriendship>(asking.ref());
                 dispatchComplete(true);
             }),
        bind(this, [this] { dispatchComplete(false); }));
}

void InvitingFriendshipCommand::prepare() {
    add<GetOneFriendUserInfoCommand>().withPayloads(accepting.ref());
}
void InvitingFriendshipCommand::execute() {
    registerCompleteCallback(bind(this, [this](bool isKnown) {
        if (isKnown) notifications->addNotification<NotificationConfirmedFriendship>(accepting.ref());
    }));
}

} // namespace poker::player
