#pragma once

#include "connection/messaging/CheckedRequestCommand.h"
#include "player/UserEvent.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/records/UnlockContracts.h"
#include "player/user/records/UserContracts.h"

namespace poker::connection {
class PokerUserProvider;
}
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::notifications {
class NotificationService;
}
namespace poker::popup {
class IPromptManager;
}

// What costs the player something, or shows something of him.
namespace poker::player {

class UserInfoService;

// Whether a new nickname is on its way to the server: it may cost coins, so there is one at a time.
struct NickNameRequest : Object {
    foundation::Watched<bool> isPending{false};
};

class ChangeNickNameCommand final : public connection::CheckedRequestCommand<Json, UserAvatarContract> {
public:
    void execute() override;
    void executeInternal() override;
    void cancel() override;

private:
    void onResult(const Json*) override;
    connection::RequestBuilder lookUp() override;
    bool onFound(const UserAvatarContract& own) override;

    InjectData<UserEvent::ON_USER_CHANGE_NICKNAME_REQUEST> change;
    Inject<UserInfoService> info;
    Inject<UserApplicationModel> user;
    Inject<NickNameRequest> request;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<popup::IPromptManager, LATE> prompts;
    Inject<foundation::ILocaleUtil, LATE> locale;
};

// Opens another player's social profile.
class UnlockUserSocialCommand final : public connection::RequestCommand<UnlockSocialContract> {
public:
    static constexpr int LIMIT = 3;

    void execute() override;
    void executeInternal() override;

private:
    void onResult(const UnlockSocialContract* answer) override;
    void onError(const connection::OperationError& error) override;
    void showOutcome(bool isOpened);

    InjectData<UserEvent::UNLOCK_SOCIAL_PROFILE> unlock;
    Inject<UserInfoService> info;
    Inject<UserApplicationModel> user;
    Inject<notifications::NotificationService, LATE> notifications;
    Inject<popup::IPromptManager, LATE> prompts;
    Inject<foundation::ILocaleUtil, LATE> locale;
};

} // namespace poker::player
