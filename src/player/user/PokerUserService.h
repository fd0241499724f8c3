#pragma once

#include "connection/messaging/Responder.h"
#include "connection/records/AppVersionContract.h"
#include "connection/records/VideoTableStatusContract.h"
#include "mvc/Injector.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

struct PokerFriendsContract;

// What the rest of the program asks of the player's account. It can be made once the first connection has
// brought the providers. Time-outs are in seconds.
class PokerUserService : public Object {
public:
    void getMobileVersion(const connection::Responder<connection::AppVersionContract>& responder,
                          double timeOut);
    // The answer says that a player has paid also when only his profile shows it.
    void getMyUserInfo(const connection::Responder<GetMyUserInfoContract>& responder, const Text& socialRealm,
                       const Text& os, int version, const Text& email, double timeOut);
    void updateSocialFriends(const std::vector<Text>& friendsIds, const connection::Responder<>& responder);
    void getSocialFriendsGlobalIds(const connection::Responder<SocialFriendsGlobalIdsContract>& responder);
    void getPokerFriendsGlobalIds(const connection::Responder<PokerFriendsContract>& responder);
    void sendFriendInvitation(const connection::Responder<>& responder, int version, const Text& userId,
                              const Text& message);
    void getAwardInfo(const connection::Responder<MobileInstallAwardContract>& responder, double timeOut);

    void subscribeOnLobbyTables();
    void unSubscribeOnLobbyTables();
    void addLobbyTablesListener(const Callback<const connection::VideoTableStatusContract*>& listener);
    void removeLobbyTablesListener(const Callback<const connection::VideoTableStatusContract*>& listener);

private:
    Inject<connection::PokerUserProvider> provider;
};

} // namespace poker::player
