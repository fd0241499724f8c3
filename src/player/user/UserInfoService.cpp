#include "player/user/UserInfoService.h"

#include "connection/providers/PokerUserProvider.h"
#include "connection/providers/UserProvider.h"
#include "foundation/text/StringUtil.h"
#include "player/user/UserBaseModel.h"
#include "player/user/UserService.h"

namespace poker::player {

using connection::PokerUserProvider;
using connection::Responder;
using connection::UserProvider;

void UserInfoService::updateTutorialStep() {
    constexpr int LAST_STEP = 4;
    injector->get<PokerUserProvider>()->updateTutorialStep(LAST_STEP).execute();
}

Promise<UsersAvatarListContract> UserInfoService::loadAvatars(const std::vector<Text>& globalUserIds) {
    if (globalUserIds.empty()) throw Error("There is no player to load");
    std::string ids;
    for (const Text& id : globalUserIds)
        ids += (ids.empty() ? "" : ",") + id;
    Load<UsersAvatarListContract> once(foundation::Rejected::FORGOTTEN);
    return load(once, false,
                {.ask = ask(&PokerUserProvider::getUsersAvatarList, Text(ids)),
                 .isValid = [](const UsersAvatarListContract& answer) { return !answer.users.isNone(); },
                 .failure = "Fail to load data."},
                bind(this, &UserInfoService::applyAvatars));
}

// A record that is of no use doesn't take the others with it.
void UserInfoService::applyAvatars(const UsersAvatarListContract& answer) {
    const auto registry = injector->get<UserService>();
    for (const Maybe<UserAvatarContract>& record : answer.users) {
        try {
            if (const auto user = registry->getOrCreateUserBaseModel(record.value().globalUserId))
                user->setAvatarModel(*record);
        } catch (...) {
            logger->error("Invalid parse data: {0}, error: {1}", answer, currentError()->text());
        }
    }
}

void UserInfoService::unlockUserSocial(const Text& globalUserId, double timeOut,
                                       const Responder<UnlockSocialContract>& responder) {
    injector->get<PokerUserProvider>()
        ->unlockUserSocial(globalUserId)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void UserInfoService::updateSocialProfile(const UserSocialModel& user, double timeOut,
                                          const Responder<>& responder) {
    injector->get<PokerUserProvider>()
        ->updateSocialProfile(parseJson(toJson(user)))
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void UserInfoService::joinSocialGroup() {
    injector->get<PokerUserProvider>()->joinSocialGroup().execute();
}

void UserInfoService::createUser(const UserSocialModel& user, bool anonymous, double timeOut,
                                 const Responder<>& responder) {
    injector->get<UserProvider>()
        ->createUser(parseJson(toJson(user)), anonymous)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void UserInfoService::getFriendUserInfo(const Text& globalUserId,
                                        const Responder<UserFriendInfoContract>& responder) {
    injector->get<UserProvider>()
        ->getFriendUserInfo(globalUserId)
        .addResponder(responder)
        .timeOut(10)
        .execute();
}

void UserInfoService::changeNickName(const Text& newNickName, double timeOut, const Responder<>& responder) {
    injector->get<PokerUserProvider>()
        ->changeNickname(newNickName)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void UserInfoService::changeAnonymity(bool anonymous, double timeOut, const Responder<>& responder) {
    injector->get<PokerUserProvider>()
        ->changeAnonymity(anonymous)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

} // namespace poker::player
