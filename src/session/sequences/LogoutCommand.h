#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "mvc/EventCommandMap.h"
#include "mvc/ILogger.h"
#include "social/SocialService.h"

namespace poker::ads {
class IOfferWallAdsService;
}
namespace poker::game {
class TableEntryLock;
}

namespace poker::session {

class DestroySessionListener;
class PlayerEnd;

class IsSocialAuthGuard : public Object {
public:
    bool approve() const { return social->isAuthorized(); }

private:
    Inject<social::SocialService> social;
};

class SocialLogoutCommand final : public Command {
public:
    void execute() override {
        logger->info("execute");
        social->logout();
    }

private:
    Inject<ILogger> logger;
    Inject<social::SocialService> social;
};

// Back to the sign-in panel, or, when the account was taken over elsewhere, anew into the game. A feature
// that keeps something of the player adds its step. What fails doesn't stop the others.
class LogoutCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<EventCommandMap> events;
    Inject<game::TableEntryLock> tableEntry;
    Inject<PlayerEnd> end;
    Inject<DestroySessionListener> session;
    Inject<ads::IOfferWallAdsService> offerWall;
};

} // namespace poker::session
