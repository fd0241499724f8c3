#pragma once

#include "player/user/records/UserContracts.h"

namespace poker::player {

// The answer of "openUserProfile".
struct UnlockSocialContract {
    Maybe<SocialAttributesContract> social;
    RECORD_FIELDS(UnlockSocialContract, social)
};
// Somebody has opened the signed-in player's social profile.
struct OurSocialProfileUnlockContract {
    Text globalUserId;
    Text nickname;
    RECORD_FIELDS(OurSocialProfileUnlockContract, globalUserId, foundation::personName("nickname", nickname))
};
// The answer of "getFriendUserInfo".
struct UserFriendInfoContract {
    Text photoBig;
    Text photoSmall;
    Text socialId;
    RECORD_FIELDS(UserFriendInfoContract, photoBig, photoSmall, socialId)
};
struct UsersAvatarListContract {
    List<Maybe<UserAvatarContract>> users;
    RECORD_FIELDS(UsersAvatarListContract, users)
};

} // namespace poker::player
