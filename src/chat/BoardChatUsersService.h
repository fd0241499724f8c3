#pragma once

#include "chat/UserChatModel.h"
#include "chat/records/ChatContracts.h"
#include "connection/messaging/LoadingModel.h"

namespace poker::connection {
class ChatProvider;
}
namespace poker::player {
class UserService;
}

namespace poker::chat {

// Those who are in the chat of the open table. Nobody asks the server before somebody wants to see them; from
// then on they are followed: ChatEvent::ON_BOARD_USER_JOIN, ON_BOARD_USER_LEAVE.
class BoardChatUsersService final : public connection::LoadingModel {
public:
    const std::vector<Ref<UserChatModel>>& boardChatUsers() const noexcept { return users_; }
    // Fails while no table is open.
    Promise<> loadBoardUsers();

    void init(int boardId);
    void clean();

private:
    void onLoaded(const ChatUsersVectorContract& answer);
    void onActivity(const ChatUserUpdate* update);
    Ref<UserChatModel> getUserByGlobalUserId(const Text& globalUserId) const;

    Inject<player::UserService, LATE> players;
    Inject<connection::ChatProvider, LATE> provider;
    Load<ChatUsersVectorContract> load_{foundation::Rejected::FORGOTTEN};
    Maybe<int> boardId_;
    std::vector<Ref<UserChatModel>> users_;
};

} // namespace poker::chat
