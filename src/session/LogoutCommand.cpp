#include "session/LogoutCommand.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/sound/SoundService.h"
#include "notifications/NotificationService.h"
#include "popup/ClearPopupsCommand.h"
#include "session/DisposeUserApplicationCommand.h"
#include "session/ServerDisconnectCommand.h"

namespace poker::session {

void LogoutCommand::prepare() {
    add<SocialLogoutCommand>().withGuards<IsSocialAuthGuard>();
    add<ServerDisconnectCommand>();
    add<DisposeUserApplicationCommand>();
    add<popup::ClearPopupsCommand>();
}

void LogoutCommand::execute() {
    logger->info("execute");
    foundation::SoundService::getInstance()->stopAll();
    injector->get<ads::RewardedVideoAdsService>()->dispose();
    const auto offerWall = injector->get<ads::IOfferWallAdsService>();
    offerWall->setAvailable(false);
    offerWall->dispose();
    registerCompleteCallback(bind(this, [this](bool isSuccessful) {
        logger->info("complete, status: {0}", isSuccessful);
        injector->get<notifications::NotificationService>()->removeAllNotification();
        bus->raise(foundation::ApplicationEvent::INIT_APPLICATION,
                   Json::object({{"afterLogoutInitialize", true}}));
    }));
    SequenceMacro::execute();
}

} // namespace poker::session
