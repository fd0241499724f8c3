#pragma once

#include "config/records/AppVersionContract.h"
#include "connection/messaging/Responder.h"
#include "mvc/Injector.h"
#include "table/records/VideoTableStatusContract.h"
#include "user/records/UserProfileContract.h"

namespace poker::connection {

class PokerUserProvider;

// What the rest of the program asks of the player's account. It can be made once the first connection has
// brought the providers. Time-outs are in seconds.
class PokerUserService : public Object {
public:
    void getMobileVersion(const Responder<config::AppVersionContract>& responder, double timeOut);
    // The answer says that a player has paid also when only his profile shows it.
    void getMyUserInfo(const Responder<user::GetMyUserInfoContract>& responder, const Text& socialRealm,
                       const Text& os, int version, const Text& email, double timeOut);
    void updateSocialFriends(const std::vector<Text>& friendsIds, const Responder<>& responder);
    void getSocialFriendsGlobalIds(const Responder<user::SocialFriendsGlobalIdsContract>& responder);
    void getPokerFriendsGlobalIds(const Responder<user::PokerFriendsGlobalIdsContract>& responder);
    void sendFriendInvitation(const Responder<>& responder, int version, const Text& userId,
                              const Text& message);
    void askForFriendship(const Text& globalUserId, const Responder<>& responder);
    void cancelFriendship(const Text& globalUserId);
    void getAwardInfo(const Responder<user::MobileInstallAwardContract>& responder, double timeOut);

    void subscribeOnLobbyTables();
    void unSubscribeOnLobbyTables();
    void addLobbyTablesListener(const Callback<const table::VideoTableStatusContract*>& listener);
    void removeLobbyTablesListener(const Callback<const table::VideoTableStatusContract*>& listener);

private:
    Inject<PokerUserProvider> provider;
};

} // namespace poker::connection
