#include "player/friends/FriendshipCommands.h"

#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "player/friends/FriendNotifications.h"
#include "player/friends/FriendsLoading.h"
#include "player/friends/FriendsService.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"

namespace poker::player {

void AskForFriendshipCommand::executeInternal() {
    account->askForFriendship(globalUserId, responder());
}
void AskForFriendshipCommand::onResult(const Json*) {
    if (const auto asked = users->getOrCreateUserFriendModel(globalUserId)) {
        user->addPokerFriend(asked, false);
    } else {
        logger->error("result error, globalUserId: {0}", globalUserId.get());
    }
    dispatchComplete(true);
}

void AcceptFriendshipCommand::prepare() {
    add<GetOneFriendUserInfoCommand>().withPayloads(asking.ref());
}
void AcceptFriendshipCommand::execute() {
    if (!user->friends().isUserFriend(asking->globalUserId())) user->addPokerFriend(asking, true);
    provider->acceptFriendship(asking->globalUserId()).execute();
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
