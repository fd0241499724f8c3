#include "player/user/UserService.h"

#include "chat/UserChatModel.h"
#include "chat/records/ChatContracts.h"
#include "foundation/text/StringUtil.h"
#include "game/PokerPlayerModel.h"
#include "player/tops/UserTopModel.h"
#include "player/tops/records/TopContracts.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserFriendsModel.h"

namespace poker::player {

bool UserService::isGlobalUserIdValid(const Text& globalUserId) {
    return foundation::StringUtil::isTextValid(globalUserId);
}

bool UserService::isApplicationGlobalUserId(const Text& globalUserId) const {
    return own_->globalUserId() == globalUserId;
}
bool UserService::isApplicationUser(const UserBaseModel* user) const {
    return user && isApplicationGlobalUserId(user->globalUserId());
}

Ref<UserBaseModel> UserService::getOrCreateUserBaseModel(const Text& globalUserId) {
    if (!isGlobalUserIdValid(globalUserId)) return {};
    if (!hasUser(globalUserId)) {
        const Ref<UserBaseModel> user = injector->create<UserBaseModel>();
        user->setGlobalUserId(globalUserId);
        users_[globalUserId] = user;
    }
    return retainUser(globalUserId);
}

Ref<UserFriendModel> UserService::getOrCreateUserFriendModel(const Text& globalUserId) {
    const Ref<UserBaseModel> user = getOrCreateUserBaseModel(globalUserId);
    return user ? make<UserFriendModel>(user) : Ref<UserFriendModel>();
}

Ref<UserTopModel> UserService::getOrCreateUserTopModel(const UserTopContract& record) {
    const Ref<UserBaseModel> user = getOrCreateUserBaseModel(record.globalUserId);
    return user ? make<UserTopModel>(user, record.gain) : Ref<UserTopModel>();
}

Ref<game::PokerPlayerModel> UserService::getOrCreatePokerPlayerModel(const Text& globalUserId,
                                                                     int placeIndex) {
    const Ref<UserBaseModel> user = getOrCreateUserBaseModel(globalUserId);
    return user ? injector->create<game::PokerPlayerModel>(user, placeIndex) : Ref<game::PokerPlayerModel>();
}

Ref<chat::UserChatModel> UserService::getOrCreateUserChatModelByContract(const UserBasicContract& record) {
    const Ref<UserBaseModel> user = getOrCreateUserBaseModel(record.globalUserId);
    if (!user) return {};
    user->setBasicModel(record);
    return injector->create<chat::UserChatModel>(user);
}

Ref<chat::UserChatModel> UserService::getOrCreateUserChatModelByContract(
    const chat::ChatUserContract& record) {
    const auto user = getOrCreateUserChatModelByContract(static_cast<const UserBasicContract&>(record));
    if (user) user->role = record.role;
    return user;
}

bool UserService::hasUser(const Text& globalUserId) const {
    return isApplicationGlobalUserId(globalUserId) || users_.contains(globalUserId);
}

Ref<UserBaseModel> UserService::retainUser(const Text& globalUserId) const {
    if (isApplicationGlobalUserId(globalUserId)) return own_.ref();
    const auto found = users_.find(globalUserId);
    if (found == users_.end())
        throw Error("User with guid \"" + globalUserId +
                    "\" cannot be retained because it has not been added to the cache.");
    return found->second;
}

void UserService::removeUnretainedUsers() {
    for (auto& [id, kept] : users_) {
        const Weak<UserBaseModel> user = std::exchange(kept, nullptr);
        kept = user.lock(); // none when nobody else keeps him
    }
    std::erase_if(users_, [](const auto& one) { return !one.second; });
}

void UserService::destroy() {
    for (const auto& [id, user] : std::exchange(users_, {}))
        user->preDestroy();
}

} // namespace poker::player
