#include "lobby/VideoAdvertising.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/properties/ApplicationProperties.h"
#include "lobby/TopLobbyView.h"
#include "popup/IPopupManager.h"

namespace poker::lobby {

using popup::PromptIcon;

void VideoAdvertisingMediator::initialize() {
    if (!video->isSupported() || !video->isAvailable()) return;
    view->createVideoAdvertisingButton();
    view->listen(TopLobbyView::ON_BUTTON_VIDEO_ADVERTISING, this, &VideoAdvertisingMediator::load);
    follow();
    // A reconnect brings another offer.
    video->initSignal.add(bind(this, &VideoAdvertisingMediator::follow));
}

void VideoAdvertisingMediator::follow() {
    offer_.renew();
    market::AdsMarketProduct& offer = *video->adsMarketProduct();
    const auto showEnabled = [this] { view->setVideoAdsEnabled(video->adsMarketProduct()->isEnabled); };
    offer_.listen(offer.timeLeftMilliseconds.changed, [this] { showTimeLeft(); });
    offer_.listen(offer.isEnabled.changed, showEnabled);
    offer_.listen(offer.isAvailable.changed, [this] { showAvailable(); });
    showTimeLeft();
    showEnabled();
    showAvailable();
}

void VideoAdvertisingMediator::showAvailable() {
    if (video->isAvailable()) return;
    video->stopTimer();
    view->removeVideoAdvertisingButton();
}

void VideoAdvertisingMediator::showTimeLeft() {
    const market::AdsMarketProduct& offer = *video->adsMarketProduct();
    const double left = offer.timeLeftMilliseconds;
    view->setVideoAdsLabel(left < 1000 ? "+" + numberText(offer.currency->amount)
                                       : foundation::DateTimeFormatter::patternFormatUTC(left, "mm:ss"));
}

void VideoAdvertisingMediator::load() {
    video->loadVideo().then(
        bind(this, &VideoAdvertisingMediator::watch), bind(this, [this](const Ref<Error>&) {
            prompts->showPrompt(phrase("view.videoAds.errorLoadVideo"), PromptIcon::ERROR);
        }));
}

void VideoAdvertisingMediator::watch() {
    if (offerWall->isShowed()) return;
    video->showVideo().then(
        bind(this, [this](const ads::RewardItem& reward) { onReward(reward.rewardAmount); }));
}

void VideoAdvertisingMediator::onReward(int amount) {
    prompts->showPrompt(phrase("view.videoAds.gained", amount), PromptIcon::INFO);
    if (!video->isSupported()) return; // a reconnect has ended the offer
    video->showAdDelaySeconds = ads::pauseAfterView(*properties, video->adsViews);
    if (!video->isLastAdsTimeLeft()) video->startTimer();
}

} // namespace poker::lobby
