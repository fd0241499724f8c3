#pragma once

#include <map>

#include "foundation/models/Model.h"
#include "kernel/Text.h"

namespace poker::chat {
class UserChatModel;
struct ChatUserContract;
} // namespace poker::chat

namespace poker::game {
class PokerPlayerModel;
}

namespace poker::player {

class UserApplicationModel;
class UserBaseModel;
class UserFriendModel;
class UserTopModel;
struct UserBasicContract;
struct UserTopContract;

// One model for each player that the client shows, and the only place to get it from. Whoever shows a player
// keeps the Ref, or a model that wraps it; whom nobody keeps ends with the next sweep. The signed-in player's
// is always there.
class UserService final : public foundation::Model {
public:
    // Something besides blanks.
    static bool isGlobalUserIdValid(const Text& globalUserId);
    bool isApplicationGlobalUserId(const Text& globalUserId) const;
    bool isApplicationUser(const UserBaseModel* user) const;

    // None for an id that names nobody.
    Ref<UserBaseModel> getOrCreateUserBaseModel(const Text& globalUserId);
    Ref<UserFriendModel> getOrCreateUserFriendModel(const Text& globalUserId);
    // At a place among the best.
    Ref<UserTopModel> getOrCreateUserTopModel(const UserTopContract& record);
    // At a seat of a table.
    Ref<game::PokerPlayerModel> getOrCreatePokerPlayerModel(const Text& globalUserId, int placeIndex);
    // With the name, and the chat's role, that the record tells.
    Ref<chat::UserChatModel> getOrCreateUserChatModelByContract(const UserBasicContract& record);
    Ref<chat::UserChatModel> getOrCreateUserChatModelByContract(const chat::ChatUserContract& record);

    bool hasUser(const Text& globalUserId) const;
    // Throws an Error when nobody has asked for the player yet.
    Ref<UserBaseModel> retainUser(const Text& globalUserId) const;
    void removeUnretainedUsers();

    void destroy() override;

private:
    Inject<UserApplicationModel> own_;
    std::map<std::string, Ref<UserBaseModel>> users_;
};

} // namespace poker::player
