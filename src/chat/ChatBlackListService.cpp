#include "chat/ChatBlackListService.h"

#include <algorithm>

#include "chat/ChatEvent.h"
#include "connection/providers/ChatProvider.h"
#include "player/user/UserService.h"

namespace poker::chat {

using connection::ChatProvider;

Promise<ReasonsViolationChatContract> ChatBlackListService::getBanReasons() {
    return loadCatalogue(
        reasonsLoad_,
        {.ask = ask(&ChatProvider::getBanReasons),
         .isValid = [](const ReasonsViolationChatContract& answer) { return !answer.banReasons.isNone(); }},
        bind(this, &ChatBlackListService::onReasons));
}

void ChatBlackListService::onReasons(const ReasonsViolationChatContract& answer) {
    // Reasons for complaints about web-cams.
    static constexpr std::string_view NOT_FOR_CHAT[] = {"gestures", "porn", "video"};
    for (const auto& [key, value] : answer.banReasons.members()) {
        const Text tag = value.text();
        if (std::find(std::begin(NOT_FOR_CHAT), std::end(NOT_FOR_CHAT), tag) == std::end(NOT_FOR_CHAT))
            reasons_.push_back(tag);
    }
    std::sort(reasons_.begin(), reasons_.end(), std::greater<std::string>());
}

Promise<ChatUsersVectorContract> ChatBlackListService::getUserBlackList(bool fromCache) {
    return load(usersLoad_, fromCache,
                {.ask = ask(&ChatProvider::getUserBlackList),
                 .isValid = [](const ChatUsersVectorContract& answer) { return !answer.users.isNone(); },
                 .timeOut = connection::Request::DEFAULT_TIME_OUT,
                 .triesWithoutConnection = true,
                 .failure = "Fail to get users"},
                bind(this, &ChatBlackListService::onBlackList));
}

void ChatBlackListService::onBlackList(const ChatUsersVectorContract& answer) {
    for (const ChatUserContract& record : answer.users) {
        if (getUserById(record.globalUserId) || decisions_->isOpen(record.globalUserId)) continue;
        if (const auto user = players->getOrCreateUserChatModelByContract(record)) add(user);
    }
}

Ref<UserChatModel> ChatBlackListService::getUserById(const Text& globalUserId) const {
    for (const Ref<UserChatModel>& user : users_) {
        if (user->globalUserId() == globalUserId) return user;
    }
    return {};
}

void ChatBlackListService::add(const Ref<UserChatModel>& user) {
    users_.push_back(user);
    eventDispatcher->raise(ChatEvent::ON_ADD_USER_TO_BLACKLIST, user);
}

void ChatBlackListService::addUserToBlackList(const Ref<UserChatModel>& user) {
    const Text id = user->globalUserId();
    if (getUserById(id)) return;
    decisions_->tell(id, ask(&ChatProvider::addUserToBlackList, id));
    add(user);
}

void ChatBlackListService::removeUserFromBlackList(const Ref<UserChatModel>& user) {
    const Text id = user->globalUserId();
    if (std::erase_if(users_, [&](const auto& one) { return one->globalUserId() == id; }) == 0) return;
    decisions_->tell(id, ask(&ChatProvider::removeUserFromBlackList, id));
}

void ChatBlackListService::empty() {
    usersLoad_.drop();
    decisions_->dropAll();
    users_.clear();
}

} // namespace poker::chat
