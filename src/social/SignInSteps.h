#pragma once

#include "connection/messaging/RequestCommand.h"

namespace poker::foundation {
class IErrorTracker;
}
namespace poker::player {
class UserInfoService;
}

namespace poker::social {

class SocialModel;
class SocialService;

// The sign-in that the device keeps, or else the player's choice.
class BootstrapSocialAuthCommand final : public foundation::AsyncCommand {
public:
    void execute() override;
    // The network's page goes, too.
    void cancel() override;

private:
    void onStoredEnd();
    void finish(bool isSignedIn);

    Inject<SocialService> social;
    Inject<SocialModel> model;
    Inject<foundation::IErrorTracker> tracker;
    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
};

class BootstrapGetMyUserSocialModelCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Text idForTracker(const Text& id) const;

    Inject<SocialService> social;
    Inject<foundation::IErrorTracker> tracker;
    Inject<ILogger> logger;
};

// The server's copy of the social profile. Without it the game goes on.
class BootstrapUpdateSocialProfileCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override;

private:
    void onResult(const Json*) override { dispatchComplete(true); }
    void onError(const connection::OperationError& error) override;
    void onTimeOut() override;
    Inject<SocialService> social;
    Inject<player::UserInfoService> users;
};

} // namespace poker::social
