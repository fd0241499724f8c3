#pragma once

#include "notifications/NotificationService.h"
#include "player/user/UserApplicationModel.h"
#include "social/SocialService.h"

namespace poker::social {

struct NotificationSocialAuthGuest final : notifications::Notification {};

// New guests are told that they can sign in with a network.
class ShowGuestUserAuthNotificationCommand final : public Command {
public:
    void execute() override {
        if (social->realm() == "GUEST" && user->isFirstGameSession)
            notifications->addNotification<NotificationSocialAuthGuest>();
    }

private:
    Inject<SocialService> social;
    Inject<player::UserApplicationModel> user;
    Inject<notifications::NotificationService> notifications;
};

} // namespace poker::social
