#include "player/user/UserOnlineStatusService.h"

#include <algorithm>

#include "connection/providers/AuthProvider.h"
#include "foundation/text/StringUtil.h"
#include "player/user/JoinedIds.h"
#include "player/user/UserBaseModel.h"

namespace poker::player {

void UserOnlineStatusService::initialize() {
    timer_->ticked.add(bind(this, &UserOnlineStatusService::ask));
}

bool UserOnlineStatusService::isWatched(const Ref<UserBaseModel>& user) const {
    return std::find(users_.begin(), users_.end(), user) != users_.end();
}

void UserOnlineStatusService::addUser(const Ref<UserBaseModel>& user) {
    if (isWatched(user)) throw Error("Users added");
    users_.push_back(user);
    if (!timer_->isRunning()) timer_->start();
}

void UserOnlineStatusService::removeUser(const Ref<UserBaseModel>& user) {
    std::erase(users_, user);
    if (users_.empty()) timer_->stop();
}

void UserOnlineStatusService::ask() {
    std::vector<Text> ids;
    for (const Ref<UserBaseModel>& user : users_)
        ids.push_back(user->globalUserId());
    provider->getUsersOnlineList(joined(ids))
        .addResultHandler<UsersListOnlineWrapperContract>(
            bind(this, [this, asked = users_](
                           const UsersListOnlineWrapperContract* answer) { onAnswer(asked, answer); }))
        .addErrorHandler(bind(
            this,
            [this](const connection::OperationError& error) { logger->error("error: {0}", error.text()); }))
        .addTimeOutHandler(bind(this, [this] { logger->error("time out"); }))
        .execute();
}

void UserOnlineStatusService::onAnswer(const std::vector<Ref<UserBaseModel>>& asked,
                                       const UsersListOnlineWrapperContract* answer) {
    if (!answer || answer->usersListOnline.isNone()) return;
    const List<Text> online = foundation::StringUtil::split(answer->usersListOnline, ',');
    for (const Ref<UserBaseModel>& user : asked) {
        if (isWatched(user))
            user->setOnline(std::find(online.begin(), online.end(), user->globalUserId()) != online.end());
    }
}

} // namespace poker::player
