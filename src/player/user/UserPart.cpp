#include "player/user/UserPart.h"

#include "player/user/UserBaseModel.h"
#include "player/user/UserService.h"

namespace poker::player {

UserPart::UserPart(UserBaseModel& user) : user_(&user) {}

void UserPart::destroy() {
    user_ = nullptr;
    endSubscriptions();
}

Text UserPart::userId() const {
    return user() ? user()->globalUserId() : Text();
}

const Text& UserPart::valid(const Text& globalUserId) {
    if (!UserService::isGlobalUserIdValid(globalUserId)) throw Error("Invalid global user id");
    return globalUserId;
}

} // namespace poker::player
