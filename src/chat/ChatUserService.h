#pragma once

#include "chat/UserChatModel.h"
#include "chat/records/ChatContracts.h"
#include "connection/messaging/LoadingModel.h"
#include "player/user/records/UserBannedContract.h"

namespace poker::popup {
class IPromptManager;
}

namespace poker::foundation {
class ILocaleUtil;
}

namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player

namespace poker::connection {
class ChatProvider;
}

namespace poker::chat {

// What the chat makes of the signed-in player: his role, and whether he may write.
class ChatUserService final : public connection::LoadingModel {
public:
    // None while it is being loaded.
    const Ref<UserChatModel>& myUserChatModel() const noexcept { return own_; }
    Promise<ChatUserContract> getChatUser(bool fromCache = true);
    void addViolationsUserListener();
    // Asked before every message. Tells a banned player why not; forgets a ban that has ended.
    bool maySend();
    // What is sent of it, if anything: no blanks round it, and nothing of a banned player.
    Text messageToSend(const Text& typed);

    // The player has gone.
    void empty();

private:
    void onChatUser(const ChatUserContract& record);
    void onUserViolation(const player::UserBannedContract* violation);
    void showWarning(const char* phrase, const std::vector<Any>& arguments);
    void showBan();

    Inject<connection::ChatProvider, LATE> provider;
    Inject<player::UserApplicationModel, LATE> user;
    Inject<player::UserService, LATE> users;
    Inject<foundation::ILocaleUtil, LATE> locale;
    Inject<popup::IPromptManager, LATE> prompts;
    Load<ChatUserContract> load_{foundation::Rejected::FORGOTTEN};
    Ref<UserChatModel> own_;
};

} // namespace poker::chat
