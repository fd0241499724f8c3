#pragma once

#include "connection/messaging/LoadingModel.h"
#include "player/user/records/UnlockContracts.h"
#include "player/user/records/UserSocialModel.h"

namespace poker::player {
class UserService;
}

namespace poker::connection {
class PokerUserProvider;
class UserProvider;
} // namespace poker::connection

namespace poker::player {

// The account's questions to the server. Retries and messages are the askers' business.
class UserInfoService final : public connection::LoadingModel {
public:
    // Tells the server that the player has passed the tutorial.
    void updateTutorialStep();
    // Brings the players' names, pictures and levels up to date, all by one question. Throws an Error when
    // there is nobody to ask for.
    Promise<UsersAvatarListContract> loadAvatars(const std::vector<Text>& globalUserIds);
    void unlockUserSocial(const Text& globalUserId, double timeOut,
                          const connection::Responder<UnlockSocialContract>& responder);
    void updateSocialProfile(const UserSocialModel& user, double timeOut,
                             const connection::Responder<>& responder);
    void joinSocialGroup();
    void createUser(const UserSocialModel& user, bool anonymous, double timeOut,
                    const connection::Responder<>& responder);
    void getFriendUserInfo(const Text& globalUserId,
                           const connection::Responder<UserFriendInfoContract>& responder);
    void changeNickName(const Text& newNickName, double timeOut, const connection::Responder<>& responder);

private:
    void applyAvatars(const UsersAvatarListContract& answer);

    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<UserService, LATE> users;
    Inject<connection::UserProvider, LATE> accounts;
};

} // namespace poker::player
