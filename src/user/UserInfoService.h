#pragma once

#include "connection/messaging/Responder.h"
#include "foundation/models/Model.h"
#include "user/records/UnlockContracts.h"
#include "user/records/UserSocialModel.h"

namespace poker::user {

// The account's questions to the server. Retries and messages are the askers' business.
class UserInfoService final : public foundation::Model {
public:
    // The tutorial is passed.
    void updateTutorialStep();
    // Brings the players' models up to date. The answer is whether there was a list.
    void getUsersAvatarList(const std::vector<Text>& globalUserIds, double timeOut,
                            const connection::Responder<bool>& responder);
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
    void changeAnonymity(bool anonymous, double timeOut, const connection::Responder<>& responder);

private:
    bool applyAvatars(const UsersAvatarListContract* answer);
};

} // namespace poker::user
