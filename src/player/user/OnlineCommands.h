#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/UserEvent.h"
#include "player/user/IUserModel.h"
#include "player/user/records/UserContracts.h"

namespace poker::connection {
class AuthProvider;
}

namespace poker::player {

class UserService;

// Whom "ON_GET_USERS_ONLINE" asks for.
struct UserModels {
    std::vector<Ref<IUserModel>> users;
};

// One question for many players. It finds out who is online, and sets nobody offline.
class UsersOnlineRequest : public connection::RequestCommand<UsersListOnlineWrapperContract> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;

protected:
    virtual std::vector<Text> asked() const = 0;
    virtual void setOnline(const Text& globalUserId) = 0;
    void onResult(const UsersListOnlineWrapperContract* answer) override;

private:
    Inject<connection::AuthProvider, LATE> provider;
};

// The payload is their global user ids.
class GetUsersOnlineInfoCommand final : public UsersOnlineRequest {
public:
    void execute() override;

private:
    std::vector<Text> asked() const override { return globalUserIds; }
    void setOnline(const Text& globalUserId) override;

    InjectValue<std::vector<Text>> globalUserIds;
    Inject<UserService> users;
};

// The models come with "ON_GET_USERS_ONLINE", and go back with "ON_GET_USERS_ONLINE_RESULT".
class GetUsersOnlineCommand final : public UsersOnlineRequest {
private:
    std::vector<Text> asked() const override;
    void setOnline(const Text& globalUserId) override;
    void onResult(const UsersListOnlineWrapperContract* answer) override;

    InjectData<UserEvent::ON_GET_USERS_ONLINE> models;
    Inject<EventDispatcher> bus;
};

} // namespace poker::player
