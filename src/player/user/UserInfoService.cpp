#include "player/user/UserInfoService.h"

#include "connection/providers/PokerUserProvider.h"
#include "connection/providers/UserProvider.h"
#include "foundation/text/StringUtil.h"
#include "player/user/JoinedIds.h"
#include "player/user/UserBaseModel.h"
#include "player/user/UserService.h"

namespace poker::player {

using connection::PokerUserProvider;
using connection::Responder;

namespace {

// The currency is sent only when the network tells it.
Json profileOf(const UserSocialModel& user) {
    Json profile = asJson(user);
    if (user.userCurrency.isNone()) profile.remove("userCurrency");
    return profile;
}

} // namespace

void UserInfoService::updateTutorialStep() {
    constexpr int LAST_STEP = 4;
    provider->updateTutorialStep(LAST_STEP).execute();
}

Promise<UsersAvatarListContract> UserInfoService::loadAvatars(const std::vector<Text>& globalUserIds) {
    if (globalUserIds.empty()) throw Error("There is no player to load");
    Load<UsersAvatarListContract> once(foundation::Rejected::FORGOTTEN);
    return load(once, false,
                {.ask = ask(&PokerUserProvider::getUsersAvatarList, joined(globalUserIds)),
                 .isValid = [](const UsersAvatarListContract& answer) { return !answer.users.isNone(); },
                 .failure = "Fail to load data."},
                bind(this, &UserInfoService::applyAvatars));
}

// A record that is of no use doesn't take the others with it.
void UserInfoService::applyAvatars(const UsersAvatarListContract& answer) {
    for (const Maybe<UserAvatarContract>& record : answer.users) {
        try {
            if (const auto user = users->getOrCreateUserBaseModel(record.value().globalUserId))
                user->setAvatarModel(*record);
        } catch (...) {
            logger->error("Invalid parse data: {0}, error: {1}", answer, currentError()->text());
        }
    }
}

void UserInfoService::unlockUserSocial(const Text& globalUserId, double timeOut,
                                       const Responder<UnlockSocialContract>& responder) {
    provider->unlockUserSocial(globalUserId).addResponder(responder).timeOut(timeOut).execute();
}

void UserInfoService::updateSocialProfile(const UserSocialModel& user, double timeOut,
                                          const Responder<>& responder) {
    provider->updateSocialProfile(profileOf(user)).addResponder(responder).timeOut(timeOut).execute();
}

void UserInfoService::joinSocialGroup() {
    provider->joinSocialGroup().execute();
}

void UserInfoService::createUser(const UserSocialModel& user, bool anonymous, double timeOut,
                                 const Responder<>& responder) {
    accounts->createUser(profileOf(user), anonymous).addResponder(responder).timeOut(timeOut).execute();
}

void UserInfoService::getFriendUserInfo(const Text& globalUserId,
                                        const Responder<UserFriendInfoContract>& responder) {
    accounts->getFriendUserInfo(globalUserId).addResponder(responder).timeOut(10).execute();
}

void UserInfoService::changeNickName(const Text& newNickName, double timeOut, const Responder<>& responder) {
    provider->changeNickname(newNickName).addResponder(responder).timeOut(timeOut).execute();
}

} // namespace poker::player
