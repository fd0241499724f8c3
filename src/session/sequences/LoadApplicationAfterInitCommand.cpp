#include "session/sequences/LoadApplicationAfterInitCommand.h"

#include "ads/RewardedVideoAdsService.h"
#include "chat/PrivateChatService.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/flow/RestoreGame.h"
#include "inbox/push/InitPushNotificationsCommand.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/VIPService.h"
#include "session/sequences/ShowFirstLobbyPopupsCommand.h"
#include "social/ShowGuestUserAuthNotificationCommand.h"
#include "social/SignInSteps.h"
#include "social/SocialEvent.h"
#include "tourney/TourneyService.h"

namespace poker::session {

void LoadApplicationAfterInitCommand::prepare() {
    add<game::RestoreGameCommand>();
    add<game::CreateLobbyCommand>().withGuards<game::NoCurrentGameGuard>();
    add<social::ShowGuestUserAuthNotificationCommand>();
    add<social::CheckGroupIsMemberCommand>().withGuards<social::CheckGroupIsMemberGuard>();
    add<ShowFirstLobbyPopupsCommand>().withGuards<game::NoCurrentGameGuard>();
}

void LoadApplicationAfterInitCommand::execute() {
    injector->get<inbox::PushNotificationsService>()->start();
    bus->listen(social::SocialEvent::ON_USER_LOGOUT, this, [this] { cancel(); });
    registerCompleteCallback(bind(this, &LoadApplicationAfterInitCommand::onEnd));
}

void LoadApplicationAfterInitCommand::onEnd() {
    endSubscriptions();
    injector->get<player::UserApplicationModel>()->friends().getAllFriends(false);
    injector->get<chat::PrivateChatService>()->subscribeOn();
    injector->get<tourney::TourneyService>()->addUserFinishTourneyListener();
    injector->get<player::VIPService>()->subscribeOnUpdate();
    injector->get<ads::RewardedVideoAdsService>()->loadVideo();
}

} // namespace poker::session
