#include "player/user/PokerUserService.h"

#include "connection/providers/PokerUserProvider.h"
#include "connection/records/AuthData.h"
#include "foundation/platform/SystemUtil.h"
#include "player/friends/records/FriendsContracts.h"

namespace poker::player {

void PokerUserService::getMobileVersion(
    const connection::Responder<connection::AppVersionContract>& responder, double timeOut) {
    provider->getMobileVersion().addResponder(responder).timeOut(timeOut).execute();
}

void PokerUserService::getMyUserInfo(const connection::Responder<GetMyUserInfoContract>& responder,
                                     const Text& socialRealm, const Text& os, int version, const Text& email,
                                     double timeOut) {
    provider
        ->getMyUserInfo(socialRealm, foundation::SystemUtil::isAppRuntime(), os,
                        connection::versionForServer(version), "", email)
        .setResultProcessor<GetMyUserInfoContract>([](const GetMyUserInfoContract* answer) {
            if (!answer) return Any();
            GetMyUserInfoContract info = *answer;
            if (info.profile && info.profile->spentMoney > 0) info.isPaid = true;
            return Any(info);
        })
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void PokerUserService::updateSocialFriends(const std::vector<Text>& friendsIds,
                                           const connection::Responder<>& responder) {
    provider->updateSocialFriends(friendsIds).addResponder(responder).execute();
}

void PokerUserService::getSocialFriendsGlobalIds(
    const connection::Responder<SocialFriendsGlobalIdsContract>& responder) {
    provider->getSocialFriendsGlobalIds().addResponder(responder).execute();
}

void PokerUserService::getPokerFriendsGlobalIds(
    const connection::Responder<PokerFriendsContract>& responder) {
    provider->getPokerFriendsGlobalIds().addResponder(responder).execute();
}

void PokerUserService::sendFriendInvitation(const connection::Responder<>& responder, int version,
                                            const Text& userId, const Text& message) {
    provider->sendFriendInvitation(connection::versionForServer(version), userId, message)
        .addResponder(responder)
        .execute();
}

void PokerUserService::getAwardInfo(const connection::Responder<MobileInstallAwardContract>& responder,
                                    double timeOut) {
    provider->getAwardInfo().addResponder(responder).timeOut(timeOut).execute();
}

void PokerUserService::subscribeOnLobbyTables() {
    provider->subscribeLobbyTables().execute();
}
void PokerUserService::unSubscribeOnLobbyTables() {
    provider->unSubscribeLobbyTables().execute();
}

void PokerUserService::addLobbyTablesListener(
    const Callback<const connection::VideoTableStatusContract*>& listener) {
    provider->lobbyTablesListener().addResultHandler(listener).execute();
}

void PokerUserService::removeLobbyTablesListener(
    const Callback<const connection::VideoTableStatusContract*>& listener) {
    // Stays registered: what comes without a handler is dropped, not held.
    provider->lobbyTablesListener().removeResultHandler(listener).execute();
}

} // namespace poker::player
