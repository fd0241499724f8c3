#include "session/sequences/InitUserCommand.h"

#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/promises/LoadSequence.h"
#include "player/achievements/AchievementService.h"
#include "player/collections/UserCollectionsService.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/gifts/UserGiftsService.h"
#include "player/respects/UserRespectsModel.h"
#include "player/respects/UserRespectsService.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserApplicationService.h"
#include "runtime/HttpClient.h"
#include "table/GameProviderService.h"
#include "table/RoomType.h"
#include "table/TableKinds.h"

namespace poker::session {

// Everything is loaded anew, also for a player who was only away: what was told meanwhile is lost.
void InitUserCommand::execute() {
    const auto player = injector->get<player::UserApplicationModel>();
    make<foundation::LoadSequence>(this)
        ->add([player] { return player->currencies().refresh(); })
        .add([this] {
            const auto currencies = injector->get<player::CurrencyService>();
            currencies->subscribeOnGameCurrency();
            currencies->subscribeCurrencyObtain();
        })
        .add([player] { return player->loadAchievementsAnew(); })
        .add([this] { injector->get<player::AchievementService>()->subscribeOnAchievementProgress(); })
        .add([player] { return player->collections().getCollections(false); })
        .add([this] { injector->get<player::UserCollectionsService>()->subscribeOnGetCollectionItem(); })
        .add([player] { return player->respects().getRespects(false); })
        .add([this] { injector->get<player::UserRespectsService>()->subscribeOnRespectsUpdate(); })
        .add([player] { return player->respects().getAvailableRespects(false); })
        .add([this] { injector->get<player::UserRespectsService>()->subscribeOnAvailableRespectsUpdate(); })
        .add([this] { return injector->get<chat::ChatUserService>()->getChatUser(false); })
        .add([this] { injector->get<chat::ChatUserService>()->addViolationsUserListener(); })
        .add([this] { return injector->get<chat::ChatBlackListService>()->getUserBlackList(false); })
        .add([this] { subscribe(); })
        .run()
        .then(bind(this, [this] { dispatchComplete(true); }), bind(this, [this](const Ref<Error>& error) {
                  logger->warn("init error: {0}", error->text());
                  using foundation::ServerError;
                  const bool isSilent = dynamic_cast<const NoAnswerError*>(error.get());
                  dispatchComplete(false, make<ServerError>(isSilent ? ServerError::GET_MY_USER_INFO
                                                                     : ServerError::PLAYER_REFUSED));
              }));
}

void InitUserCommand::subscribe() {
    constexpr int MAIN_ROOM = 1000;
    const auto chat = injector->get<connection::ChatProvider>();
    injector->get<table::GameProviderService>()->subscribeOnRoomUpdate(
        table::PokerType::HOLDEM, table::GameType::SIT_N_GO, table::RoomType::ALL);
    chat->subscribeMainChat().execute();
    chat->getRoomLastMessages(MAIN_ROOM).execute();
    injector->get<player::UserGiftsService>()->subscribeOnAcceptGift();
    injector->get<player::LevelAndStatusService>()->subscribeOnLevelProgress();
    const auto account = injector->get<player::UserApplicationService>();
    account->subscribeOnOurSocialProfileUnlocked();
    account->subscribeOnVisitBonus();
    if (foundation::SystemUtil::isAppRuntime()) account->subscribeOnMobileInstallAward();
    injector->get<connection::PokerUserProvider>()->getMissedNotifications().execute();
}

} // namespace poker::session
