#include "lobby/popups/FirstPopups.h"

#include "ads/IOfferWallAdsService.h"
#include "bonus/BonusService.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "lobby/OpenLobby.h"
#include "lobby/popups/PopupBenefitOfferWallView.h"
#include "lobby/popups/PopupLoyaltyView.h"
#include "lobby/popups/PopupMobileLinkView.h"
#include "lobby/popups/RateUsPopup.h"
#include "market/MarketService.h"
#include "player/user/PokerUserService.h"
#include "player/user/RateUsData.h"
#include "runtime/WebAddress.h"
#include "social/WallPostEvent.h"

namespace poker::lobby {

using foundation::SettingName;
using market::MarketService;
using player::RateUsData;

void ShowLoyaltyBonusCommand::execute() {
    const Ref<bonus::BonusModel> loyalty = bonuses->getBonusByType(bonus::BonusType::LOYALTY_BONUS);
    if (!loyalty || !bus->hasListener(social::WallPostEvent::POST_LOYALTY)) return dispatchComplete(true);
    const auto show = [this, loyalty] {
        if (loyalty->isBonusAvailable() && lobby->isOpen()) popups->showPopup<PopupLoyaltyView>();
        dispatchComplete(true);
    };
    loyalty->getConfig().then(bind(this, show), bind(this, [this] { dispatchComplete(true); }));
}

void ShowMarketActionPopupCommand::execute() {
    logger->debug("execute");
    market->initMarket().then(bind(this, &ShowMarketActionPopupCommand::onMarket),
                              bind(this, [this](const Ref<Error>& error) {
                                  logger->warn("error: {0}", error->text());
                                  dispatchComplete(true);
                              }));
}

void ShowMarketActionPopupCommand::onMarket() {
    const auto sale =
        market->filterOneProduct(market::MarketProducts::byType({market::MarketOfferType::BENEFIT}));
    if (!sale) {
        logger->debug("product not found");
    } else if (!MarketService::isActionAvailable(*sale)) {
        logger->debug("action not available.");
    } else if (lobby->isOpen()) {
        logger->debug("show popup");
        window->open({.openPage = "action.caption"});
    }
    dispatchComplete(true);
}

void ShowPopupBenefitOfferWallCommand::execute() {
    if (offerWall->isAvailable() && offerWall->offerWall() && lobby->isOpen())
        popups->showPopup<PopupBenefitOfferWallView>();
}

void ShowRateUsPopupCommand::execute() {
    if (!RateUsData::checkShowByPokerLevel() || !lobby->isOpen()) return;
    settings->setSetting(SettingName::LAST_ENTRY_DATE, foundation::CurrentDateTimeUtil::getServerDateTime());
    RateUsData::isShowRateUs = false;
    popups->showPopup<RateUsPopup>();
}

void GetMobileInstallAwardedCommand::execute() {
    // A server on this machine stands in for the stores: phones don't reach it.
    for (const char* store : {"googlePlayLink", "appleAppStoreLink"}) {
        if (isOnThisMachine(properties->getProperty(store).text())) return dispatchComplete(true);
    }
}

void GetMobileInstallAwardedCommand::executeInternal() {
    logger->debug("execute");
    users->getAwardInfo(responder(), 10);
}

void GetMobileInstallAwardedCommand::onResult(const player::MobileInstallAwardContract* award) {
    if (!award) {
        logger->error("complete with error, contract: {0}", Text());
        return dispatchComplete(false);
    }
    logger->debug("complete: {0}", toJson(*award));
    if (!award->isAwarded && lobby->isOpen()) popups->showPopup<PopupMobileLinkView>(*award);
    dispatchComplete(true);
}

} // namespace poker::lobby
