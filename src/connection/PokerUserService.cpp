/*
 * Turns calls about the player's account into operations of PokerUserProvider. Most methods build
 * a request, attach the caller's responder and execute it, so the answer arrives later through the
 * responder and not as a return value. Lobby tables work differently: subscribing and listening
 * are separate steps, and handlers are added to or removed from a listener.
 */
#include "connection/PokerUserService.h"

#include "connection/providers/PokerUserProvider.h"
#include "connection/session/AuthData.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::connection {

void PokerUserService::getMobileVersion(const Responder<config::AppVersionContract>& responder,
                                        double timeOut) {
    // Handlers that the responder leaves empty are skipped by the builder.
    provider->getMobileVersion().addResponder(responder).timeOut(timeOut).execute();
}

void PokerUserService::getMyUserInfo(const Responder<user::GetMyUserInfoContract>& responder,
                                     const Text& socialRealm, const Text& os, int version, const Text& email,
                                     double timeOut) {
    // The processor runs on the answer before the responder sees it, and it is set first so that
    // adding the responder leaves the result class alone.
    provider
        ->getMyUserInfo(socialRealm, foundation::SystemUtil::isAppRuntime(), os, versionForServer(version),
                        "", email)
        .setResultProcessor<user::GetMyUserInfoContract>([](const user::GetMyUserInfoContract* answer) {
            // Without a readable answer there is nothing to correct, so an empty value is passed
            // on.
            if (!answer) return Any();
            user::GetMyUserInfoContract info = *answer;
            // The flag is only ever raised: spentMoney 5 with isPaid false gives true, while
            // spentMoney 0 leaves isPaid as the server sent it. The change is made on a copy
            // because the answer is const.
            if (info.profile && info.profile->spentMoney > 0) info.isPaid = true;
            return Any(info);
        })
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void PokerUserService::updateSocialFriends(const std::vector<Text>& friendsIds,
                                           const Responder<>& responder) {
    // No time-out is set here, so the request keeps its own setting.
    provider->updateSocialFriends(friendsIds).addResponder(responder).execute();
}

void PokerUserService::getSocialFriendsGlobalIds(
    const Responder<user::SocialFriendsGlobalIdsContract>& responder) {
    provider->getSocialFriendsGlobalIds().addResponder(responder).execute();
}

void PokerUserService::getPokerFriendsGlobalIds(
    const Responder<user::PokerFriendsGlobalIdsContract>& responder) {
    provider->getPokerFriendsGlobalIds().addResponder(responder).execute();
}

void PokerUserService::sendFriendInvitation(const Responder<>& responder, int version, const Text& userId,
                                            const Text& message) {
    provider->sendFriendInvitation(versionForServer(version), userId, message)
        .addResponder(responder)
        .execute();
}

void PokerUserService::askForFriendship(const Text& globalUserId, const Responder<>& responder) {
    // The time-out is fixed at 10 seconds; the caller can't choose it.
    provider->askForFriendship(globalUserId).addResponder(responder).timeOut(10).execute();
}

void PokerUserService::cancelFriendship(const Text& globalUserId) {
    // Nobody is told the outcome, since no responder is attached.
    provider->cancelFriendship(globalUserId).execute();
}

void PokerUserService::getAwardInfo(const Responder<user::MobileInstallAwardContract>& responder,
                                    double timeOut) {
    provider->getAwardInfo().addResponder(responder).timeOut(timeOut).execute();
}

// This adds no handler: whoever wants the tables must also call addLobbyTablesListener.
void PokerUserService::subscribeOnLobbyTables() {
    provider->subscribeLobbyTables().execute();
}
void PokerUserService::unSubscribeOnLobbyTables() {
    provider->unSubscribeLobbyTables().execute();
}

void PokerUserService::addLobbyTablesListener(
    const Callback<const table::VideoTableStatusContract*>& listener) {
    // To remove the handler later, pass a callback equal to this one, since removal looks it up by
    // comparison.
    provider->lobbyTablesListener().addResultHandler(listener).execute();
}

void PokerUserService::removeLobbyTablesListener(
    const Callback<const table::VideoTableStatusContract*>& listener) {
    // Stays registered: what comes without a handler is dropped, not held.
    provider->lobbyTablesListener().removeResultHandler(listener).execute();
}

} // namespace poker::connection
