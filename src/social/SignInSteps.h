#pragma once

#include "connection/messaging/RequestCommand.h"

namespace poker::foundation {
class ApplicationProperties;
class IErrorTracker;
} // namespace poker::foundation
namespace poker::player {
class UserApplicationModel;
class UserInfoService;
} // namespace poker::player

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
    Inject<foundation::ApplicationProperties> properties;
    Inject<foundation::IErrorTracker> tracker;
    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
};

class BootstrapGetMyUserSocialModelCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Text forTracker(const Text& idOrName) const;

    Inject<SocialService> social;
    Inject<foundation::IErrorTracker> tracker;
    Inject<ILogger> logger;
};

// The server is told once the player has joined the game's group in his network.
class CheckGroupIsMemberCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<SocialService> social;
    Inject<player::UserInfoService> users;
    Inject<ILogger> logger;
};
struct CheckGroupIsMemberGuard : Object {
    bool approve() const;
    Inject<SocialService> social;
    Inject<player::UserApplicationModel> user;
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
