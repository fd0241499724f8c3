#include "player/user/OnlineCommands.h"

#include "connection/providers/AuthProvider.h"
#include "foundation/text/StringUtil.h"
#include "player/user/JoinedIds.h"
#include "player/user/UserBaseModel.h"
#include "player/user/UserService.h"

namespace poker::player {

void UsersOnlineRequest::executeInternal() {
    provider->getUsersOnlineList(joined(asked())).addResponder(responder()).execute();
}
void UsersOnlineRequest::onResult(const UsersListOnlineWrapperContract* answer) {
    if (!answer || answer->usersListOnline.isNone()) throw Error("The answer has no list");
    for (const Text& id : foundation::StringUtil::split(answer->usersListOnline, ','))
        setOnline(id);
    dispatchComplete(true);
}

void GetUsersOnlineInfoCommand::execute() {
    if (globalUserIds->empty()) throw Error("User GUIDs length invalid");
    UsersOnlineRequest::execute();
}
void GetUsersOnlineInfoCommand::setOnline(const Text& globalUserId) {
    if (const auto user = users->getOrCreateUserBaseModel(globalUserId)) user->setOnline(true);
}

std::vector<Text> GetUsersOnlineCommand::asked() const {
    std::vector<Text> ids;
    for (const Ref<IUserModel>& user : models->users)
        ids.push_back(user->globalUserId());
    return ids;
}
void GetUsersOnlineCommand::setOnline(const Text& globalUserId) {
    for (const Ref<IUserModel>& user : models->users) {
        if (user->globalUserId() == globalUserId) return user->setOnline(true);
    }
}
void GetUsersOnlineCommand::onResult(const UsersListOnlineWrapperContract* answer) {
    UsersOnlineRequest::onResult(answer);
    bus->raise(UserEvent::ON_GET_USERS_ONLINE_RESULT, *models);
}

} // namespace poker::player
