#pragma once

#include "lobby/banners/LobbyBanners.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"

namespace poker::ads {
class IOfferWallAdsService;
class RewardedVideoAdsService;
} // namespace poker::ads

namespace poker::foundation {
class DateTimer;
}

namespace poker::market {
class MarketProductModel;
class MarketService;
} // namespace poker::market

namespace poker::lobby {

// Shows the banners of what there is: the offer wall, and the market's two kinds of offers.
class LobbyBannersMediator final : public Mediator {
public:
    void initialize() override;

private:
    void followOfferWall();
    void followMarket();
    void updateActionBanners();
    void onBenefitTime(double timeLeft);
    void onDoubleTime(double timeLeft);
    void countDown(Ref<foundation::DateTimer>& countdown, const market::MarketProductModel& offer,
                   void (LobbyBannersMediator::*report)(double timeLeft));

    Inject<LobbyBanners> view;
    Inject<ads::IOfferWallAdsService> offerWall;
    Inject<ads::RewardedVideoAdsService> video;
    Inject<market::MarketService> market;
    Inject<popup::Window<popup::MarketOpening>> window;
    Ref<foundation::DateTimer> benefitCountdown_;
    Ref<foundation::DateTimer> doubleCountdown_;
};

} // namespace poker::lobby
