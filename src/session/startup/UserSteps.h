#pragma once

#include "connection/messaging/RequestCommand.h"
#include "foundation/commands/SequenceMacro.h"
#include "foundation/errors/StartupErrors.h"
#include "mvc/DirectCommandMap.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::player {
class PokerUserService;
class UserApplicationModel;
} // namespace poker::player
namespace poker::social {
class SocialService;
}

// The steps that bring the catalogues and all that is the player's.

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::session {

// The player's own record, and the server's clock. What he may earn by advertising follows from it.
class GetMyUserInfoCommand final : public connection::RequestCommand<player::GetMyUserInfoContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const player::GetMyUserInfoContract* answer) override;
    Any failure() const override;
    void setUpRewardedVideo(const player::GetMyUserInfoContract& info);
    void setUpOfferWall(bool isPaid);
    void setUpAdNetwork();

    Inject<Injector> injector;
    Inject<foundation::ApplicationProperties> properties;
    Inject<player::PokerUserService> users;
    Inject<social::SocialService> social;
    Inject<player::UserApplicationModel> user;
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

} // namespace poker::session
