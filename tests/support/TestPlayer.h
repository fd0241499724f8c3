#pragma once

#include "application/Features.h"
#include "connection/providers/BillingProvider.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "notifications/NotificationService.h"
#include "player/achievements/UserAchievements.h"
#include "player/collections/UserCollectionsModel.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserVIPModel.h"
#include "support/PlayedServer.h"
#include "support/TestPrompts.h"

namespace poker {

// A signed-in player, "me", with servers that the test plays.
struct TestPlayer : TestContext {
    TestPlayer() {
        Injector& to = injector();
        application::wireFeatures(context);
        to.map<popup::IPromptManager>().toValue(prompts);
        to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
        user = get<player::UserApplicationModel>();
        user->setGlobalUserId("me");
    }
    std::size_t notifications() { return get<notifications::NotificationService>()->notifications().size(); }
    void holdBalances(std::string_view balances) {
        user->getCurrencies();
        server.answer("{\"userCurrency\":" + std::string(balances) + "}");
        loop.settle();
    }

    Ref<TestPrompts> prompts = make<TestPrompts>();
    PlayedServer<connection::PokerUserProvider> server{*this};
    PlayedServer<connection::ChatProvider> chat{*this};
    PlayedServer<connection::GameProvider> game{*this};
    PlayedServer<connection::BillingProvider> billing{*this};
    Ref<player::UserApplicationModel> user;
};

} // namespace poker
