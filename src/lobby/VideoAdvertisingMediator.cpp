#include "lobby/VideoAdvertisingMediator.h"

#include "ads/RewardedVideoAdsService.h"
#include "ads/WatchedVideo.h"
#include "foundation/format/DateTimeFormatter.h"
#include "lobby/TopLobbyView.h"

namespace poker::lobby {

void VideoAdvertisingMediator::initialize() {
    if (!video->isSupported() || !video->isAvailable()) return;
    view->createVideoAdvertisingButton();
    view->listen(TopLobbyView::ON_BUTTON_VIDEO_ADVERTISING, this, [this] { watched->load(); });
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

} // namespace poker::lobby
