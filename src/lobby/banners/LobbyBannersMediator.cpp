#include "lobby/banners/LobbyBannersMediator.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "foundation/time/DateTimer.h"
#include "market/MarketEvent.h"
#include "market/MarketService.h"

namespace poker::lobby {

using foundation::DateTimer;
using market::MarketOfferType;
using market::MarketProducts;
using market::MarketService;

void LobbyBannersMediator::initialize() {
    if (offerWall->isAvailable() && offerWall->offerWall()) followOfferWall();
    followMarket();
}

void LobbyBannersMediator::followOfferWall() {
    view->showOfferWallBannerButton(offerWall->rewardAmount());
    offerWall->availableChangeSignal().add(bind(this, [this] {
        if (!offerWall->isAvailable()) view->removeOfferWallBannerButton();
    }));
    view->listen(LobbyBanners::ON_OFFER_WALL_BANNER_TRIGGERED, this, [this] {
        if (!video->isShowed()) offerWall->showOfferWall();
    });
}

void LobbyBannersMediator::followMarket() {
    view->listen(LobbyBanners::ON_BENEFIT_ACTION_BANNER_TRIGGERED, this,
                 [this] { window->open({.openPage = "action.caption"}); });
    view->listen(LobbyBanners::ON_DOUBLE_ACTION_BANNER_TRIGGERED, this,
                 [this] { window->open({.openPage = "chips.caption"}); });
    market->initMarket().then(bind(this, [this] {
        updateActionBanners();
        bus->listen(market::MarketEvent::ON_PURCHASE_COMPLETE, this, [this] { updateActionBanners(); });
    }));
}

void LobbyBannersMediator::updateActionBanners() {
    const auto running = [this](MarketOfferType type) {
        const auto offer = market->filterOneProduct(MarketProducts::byType({type}));
        return offer && MarketService::isActionAvailable(*offer) ? offer : nullptr;
    };
    benefitCountdown_ = nullptr;
    doubleCountdown_ = nullptr;
    // A sale shows how long it lasts, so it needs an end.
    if (const auto sale = running(MarketOfferType::BENEFIT); sale && sale->isExpiring()) {
        view->showBenefitActionBanner();
        countDown(benefitCountdown_, *sale, &LobbyBannersMediator::onBenefitTime);
    } else {
        view->removeBenefitActionBanner();
    }
    if (const auto doubled = running(MarketOfferType::DOUBLE)) {
        view->showDoubleActionBanner(doubled->isExpiring());
        if (doubled->isExpiring()) countDown(doubleCountdown_, *doubled, &LobbyBannersMediator::onDoubleTime);
    } else {
        view->removeDoubleActionBanner();
    }
}

void LobbyBannersMediator::countDown(Ref<DateTimer>& countdown, const market::MarketProductModel& offer,
                                     void (LobbyBannersMediator::*report)(double timeLeft)) {
    countdown = make<DateTimer>();
    countdown->setEndDateTime(offer.endDateMilliseconds);
    countdown->updated.add(
        bind(this, [this, report](const DateTimer& timer) { (this->*report)(timer.timeLeft()); }));
    countdown->start();
}

void LobbyBannersMediator::onBenefitTime(double timeLeft) {
    if (timeLeft > 1000) return view->updateBenefitActionTimeUTC(timeLeft);
    benefitCountdown_->stop();
    view->removeBenefitActionBanner();
}

void LobbyBannersMediator::onDoubleTime(double timeLeft) {
    if (timeLeft >= 1000) return;
    doubleCountdown_->stop();
    view->removeDoubleActionBanner();
}

} // namespace poker::lobby
