#include "ads/WatchedVideo.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "controls/View.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/properties/ApplicationProperties.h"
#include "popup/IPromptManager.h"

namespace poker::ads {

using popup::PromptIcon;

void WatchedVideo::load() {
    if (running_ && running_ == video->adsMarketProduct()) return;
    running_ = video->adsMarketProduct();
    run_.renew();
    video->loadVideo().then(run_.bind([this] { show(); }), run_.bind([this](const Ref<Error>&) {
        running_ = nullptr;
        prompts->showPrompt(phrase("view.videoAds.errorLoadVideo"), PromptIcon::ERROR);
    }));
}

void WatchedVideo::show() {
    if (offerWall->isShowed()) {
        running_ = nullptr;
        return;
    }
    video->showVideo().then(run_.bind([this](const RewardItem& reward) { onReward(reward.rewardAmount); }),
                            run_.bind([this](const Ref<Error>&) { running_ = nullptr; }));
}

void WatchedVideo::onReward(int amount) {
    running_ = nullptr;
    prompts->showPrompt(phrase("view.videoAds.gained", foundation::NumberFormatter::format(amount)),
                        PromptIcon::INFO);
    if (!video->isSupported()) return; // a reconnect has ended the offer
    video->showAdDelaySeconds = pauseAfterView(*properties, video->adsViews);
    if (!video->isLastAdsTimeLeft()) video->startTimer();
}

} // namespace poker::ads
