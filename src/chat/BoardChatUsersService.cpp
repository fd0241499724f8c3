#include "chat/BoardChatUsersService.h"

#include "chat/ChatEvent.h"
#include "connection/providers/ChatProvider.h"
#include "player/user/UserService.h"

namespace poker::chat {

using connection::ChatProvider;

void BoardChatUsersService::init(int boardId) {
    boardId_ = boardId;
}

Promise<> BoardChatUsersService::loadBoardUsers() {
    if (!boardId_)
        return foundation::rejected(make<Error>("Invalid gameTableId. Call 'init()' method first."));
    return load<ChatUsersVectorContract, ChatUsersVectorContract>(
        load_, true,
        {.ask = ask(&ChatProvider::getBoardUsers, *boardId_),
         .isValid = [](const ChatUsersVectorContract& answer) { return !answer.users.isNone(); },
         .timeOut = connection::Request::DEFAULT_TIME_OUT,
         .triesWithoutConnection = true},
        bind(this, &BoardChatUsersService::onLoaded));
}

void BoardChatUsersService::onLoaded(const ChatUsersVectorContract& answer) {
    users_.clear();
    for (const ChatUserContract& record : answer.users) {
        if (players->isApplicationGlobalUserId(record.globalUserId) ||
            getUserByGlobalUserId(record.globalUserId))
            continue;
        const auto user = players->getOrCreateUserChatModelByContract(record);
        if (!user) continue;
        user->setOnline(true);
        users_.push_back(user);
    }
    provider->userBoardActivityListener()
        .addResultHandler(bind(this, &BoardChatUsersService::onActivity))
        .execute();
}

void BoardChatUsersService::onActivity(const ChatUserUpdate* update) {
    if (!update || !update->user)
        return logger->error("invalid contract: {0}", update ? Any(*update) : Any());
    const Ref<UserChatModel> listed = getUserByGlobalUserId(update->user->globalUserId);
    if (update->activity == ChatUserUpdate::ACTIVITY_JOIN && !listed) {
        const auto user = players->getOrCreateUserChatModelByContract(*update->user);
        if (!user) return;
        user->setOnline(true);
        users_.push_back(user);
        eventDispatcher->raise(ChatEvent::ON_BOARD_USER_JOIN, user);
    } else if (update->activity == ChatUserUpdate::ACTIVITY_LEAVE && listed) {
        listed->setOnline(false);
        std::erase(users_, listed);
        eventDispatcher->raise(ChatEvent::ON_BOARD_USER_LEAVE, listed);
    }
}

void BoardChatUsersService::clean() {
    provider->userBoardActivityListener().removeResultHandler(bind(this, &BoardChatUsersService::onActivity));
    boardId_.reset();
    users_.clear();
    load_.drop();
}

Ref<UserChatModel> BoardChatUsersService::getUserByGlobalUserId(const Text& globalUserId) const {
    for (const Ref<UserChatModel>& user : users_) {
        if (user->globalUserId() == globalUserId) return user;
    }
    return {};
}

} // namespace poker::chat
