#include "session/sequences/LoadApplicationAfterInitCommand.h"

#include "ads/RewardedVideoAdsService.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/SocialEvent.h"
#include "player/user/VIPService.h"
#include "social/ShowGuestUserAuthNotificationCommand.h"

namespace poker::session {

namespace {

// The first lobby, until there are tables to come back to.
class CreateLobbyCommand final : public Command {
public:
    void execute() override { bus->raise(foundation::ApplicationEvent::CREATE_LOBBY); }

private:
    Inject<EventDispatcher> bus;
};

} // namespace

void LoadApplicationAfterInitCommand::prepare() {
    add<CreateLobbyCommand>();
    add<social::ShowGuestUserAuthNotificationCommand>();
}

void LoadApplicationAfterInitCommand::execute() {
    bus->listen(foundation::SocialEvent::ON_USER_LOGOUT, this, [this] { cancel(); });
    registerCompleteCallback(bind(this, &LoadApplicationAfterInitCommand::onEnd));
}

void LoadApplicationAfterInitCommand::onEnd() {
    endSubscriptions();
    injector->get<player::VIPService>()->subscribeOnUpdate();
    injector->get<ads::RewardedVideoAdsService>()->loadVideo();
}

} // namespace poker::session
