#pragma once

#include "foundation/commands/SequenceMacro.h"

namespace poker::notifications {
class NotificationService;
}

// The steps of a friendship. Whom it is about is the payload: his model as a friend, or his global user id.
namespace poker::player {

class FriendsService;
class UserFriendModel;

// He is a friend at once; what is known of him follows.
class AcceptFriendshipCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    Inject<UserFriendModel> asking;
    Inject<FriendsService> friends;
};

class DeclineFriendshipCommand final : public Command {
public:
    void execute() override;

private:
    InjectValue<Text> globalUserId;
    Inject<FriendsService> friends;
};

// Somebody asks the player, who hears of it once there is a face to show.
class AskOurFriendshipCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<UserFriendModel> asking;
    Inject<notifications::NotificationService, LATE> notifications;
};

// Somebody has accepted the player's request.
class InvitingFriendshipCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    Inject<UserFriendModel> accepting;
    Inject<notifications::NotificationService, LATE> notifications;
};

} // namespace poker::player
