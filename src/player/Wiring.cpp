#include "foundation/Wiring.h"

#include "player/UserEvent.h"
#include "player/achievements/AchievementService.h"
#include "player/collections/CollectionsService.h"
#include "player/collections/UserCollectionsService.h"
#include "player/currencies/CurrencyService.h"
#include "player/currencies/ExchangeCurrencyCommand.h"
#include "player/currencies/PendingPurchase.h"
#include "player/friends/FriendsService.h"
#include "player/gifts/GiftCommands.h"
#include "player/gifts/GiftsService.h"
#include "player/gifts/UserGiftsService.h"
#include "player/respects/RespectsService.h"
#include "player/respects/UserRespectsService.h"
#include "player/tops/UserTopService.h"
#include "player/user/AccountCommands.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/OnlineCommands.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserApplicationService.h"
#include "player/user/UserInfoService.h"
#include "player/user/UserOnlineStatusService.h"
#include "player/user/UserService.h"
#include "player/user/VIPService.h"

namespace poker::player {

void wire(foundation::Wiring& to) {
    to.classes.singletons<AchievementService, CollectionsService, UserCollectionsService, CurrencyService,
                          FriendsService, GiftsService, UserGiftsService, RespectsService,
                          UserRespectsService, LevelAndStatusService, PokerUserService, UserApplicationModel,
                          UserApplicationService, UserInfoService, UserOnlineStatusService, UserService,
                          UserTopService, VIPService, NickNameRequest, ArrivedGifts, PendingPurchase>();
    to.classes.map<ISignedInUser>().toSame<UserApplicationModel>();

    to.events.map(UserEvent::BECOME_VIP)
        .toCommand<BecomeVIPCommand>()
        .withGuards<NoPendingPurchaseGuard<UserEvent::BECOME_VIP>>();
    to.events.map(UserEvent::EXCHANGE_CURRENCY)
        .toCommand<ExchangeCurrencyCommand>()
        .withGuards<NoPendingPurchaseGuard<UserEvent::EXCHANGE_CURRENCY>>();
    to.events.map(UserEvent::ON_EXCHANGE_COLLECTIONS).toCommand<ExchangeCollectionCommand>();
    to.events.map(UserEvent::SEND_RESPECT).toCommand<SendRespectCommand>();
    to.events.map(UserEvent::BUY_RESPECTS)
        .toCommand<BuyRespectsCommand>()
        .withGuards<NoPendingPurchaseGuard<UserEvent::BUY_RESPECTS>>();
    to.events.map(UserEvent::ON_USER_CHANGE_NICKNAME_REQUEST).toCommand<ChangeNickNameCommand>();
    to.events.map(UserEvent::UNLOCK_SOCIAL_PROFILE).toCommand<UnlockUserSocialCommand>();
    to.events.map(UserEvent::ON_GET_USERS_ONLINE).toCommand<GetUsersOnlineCommand>();
}

} // namespace poker::player
