#pragma once

#include "connection/messaging/RequestCommand.h"
#include "foundation/commands/SequenceMacro.h"
#include "kernel/Promise.h"
#include "player/friends/records/FriendsContracts.h"
#include "player/user/records/UnlockContracts.h"
#include "player/user/records/UserTableModel.h"

namespace poker::connection {
class GameProvider;
}

namespace poker::player {

class FriendsService;
class ISocialFriends;
class PokerUserService;
class UserApplicationModel;
class UserBaseModel;
class UserFriendModel;
class UserInfoService;
class UserService;

// All friends, and where they are; the payload is the load that waits for it. Friends are only added: what
// has ended meanwhile, the server's pushes tell.
class GetAllFriendsCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd(bool isSuccessful);

    Inject<Deferred<>> load;
    Inject<FriendsService> friends;
    Inject<ISocialFriends> network;
};

// Tells the server who the player's friends are in his network.
class UpdateSocialFriendsCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override;

private:
    void onResult(const Json*) override { dispatchComplete(true); }

    Inject<ISocialFriends> network;
    Inject<PokerUserService, LATE> account;
};

// Those of them who play.
class GetSocialFriendsCommand final : public connection::RequestCommand<SocialFriendsGlobalIdsContract> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;

private:
    void onResult(const SocialFriendsGlobalIdsContract* answer) override;

    Inject<PokerUserService, LATE> account;
    Inject<FriendsService> friends;
    Inject<UserApplicationModel> user;
    Inject<UserService> users;
};

// Those whom the player has found here.
class GetPokerFriendsCommand final : public connection::RequestCommand<PokerFriendsContract> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;

private:
    void onResult(const PokerFriendsContract* answer) override;
    void add(const List<Text>& globalUserIds, bool confirmed);

    Inject<PokerUserService, LATE> account;
    Inject<FriendsService> friends;
    Inject<UserApplicationModel> user;
    Inject<UserService> users;
};

// Who of all friends is online, and where they sit.
class GetFriendsUserInfoCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;

private:
    Inject<UserApplicationModel> user;
};

// The same of one friend, and his avatar.
class GetOneFriendUserInfoCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;

private:
    Inject<UserFriendModel> person;
};

class PrepareUserAvatarModelCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<UserBaseModel> person;
};

// Where friends sit; the payload is their global user ids.
class GetFriendsTableInfoCommand final : public connection::RequestCommand<UsersListTableWrapperContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const UsersListTableWrapperContract* answer) override;

    InjectValue<std::vector<Text>> globalUserIds;
    Inject<connection::GameProvider, LATE> game;
    Inject<UserApplicationModel> user;
};

// How the player's network knows a friend, for an invitation.
class GetFriendUserInfoCommand final : public connection::RequestCommand<UserFriendInfoContract> {
public:
    void executeInternal() override;

private:
    void onResult(const UserFriendInfoContract* answer) override;

    Inject<UserFriendModel> person;
    Inject<ISocialFriends> network;
    Inject<UserInfoService> info;
};

} // namespace poker::player
