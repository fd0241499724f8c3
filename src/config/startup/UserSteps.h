#pragma once

#include "config/startup/StartupErrors.h"
#include "connection/messaging/RequestCommand.h"
#include "foundation/commands/SequenceMacro.h"
#include "mvc/DirectCommandMap.h"
#include "user/records/UserProfileContract.h"

namespace poker::connection {
class PokerUserService;
}
namespace poker::social {
class SocialService;
}
namespace poker::user {
class UserApplicationModel;
}

// The steps that bring the catalogues and all that is the player's.
namespace poker::config {

class ApplicationProperties;

// The player's own record, and the server's clock. What he may earn by advertising follows from it.
class GetMyUserInfoCommand final : public connection::RequestCommand<user::GetMyUserInfoContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const user::GetMyUserInfoContract* answer) override;
    Any failure() const override;
    void setUpRewardedVideo(const user::GetMyUserInfoContract& info);
    void setUpOfferWall(bool isPaid);
    void setUpAdNetwork();

    Inject<Injector> injector;
    Inject<ApplicationProperties> properties;
    Inject<connection::PokerUserService> users;
    Inject<social::SocialService> social;
    Inject<user::UserApplicationModel> user;
};

// Everything that can be won, given and bought. Each part is needed.
class GetApplicationConfigCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;

private:
    Inject<ILogger> logger;
};

// The player's balances, achievements, collections and respects, and the pushes that keep them true.
class InitUserCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void subscribe();

    Inject<Injector> injector;
    Inject<ILogger> logger;
};

// Once the player may play: to the lobby, and to what only makes sense there.
class LoadApplicationAfterInitCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd();

    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
};

} // namespace poker::config
