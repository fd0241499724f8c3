#include "session/sequences/LoadApplicationAfterInitCommand.h"

#include "ads/RewardedVideoAdsService.h"
#include "foundation/events/SocialEvent.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/flow/RestoreGame.h"
#include "player/user/VIPService.h"
#include "social/ShowGuestUserAuthNotificationCommand.h"

namespace poker::session {

void LoadApplicationAfterInitCommand::prepare() {
    add<game::RestoreGameCommand>();
    add<game::CreateLobbyCommand>().withGuards<game::NoCurrentGameGuard>();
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
