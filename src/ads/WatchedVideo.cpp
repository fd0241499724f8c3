#include "ads/WatchedVideo.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "controls/View.h"
#include "foundation/properties/ApplicationProperties.h"
#include "popup/IPopupManager.h"

namespace poker::ads {

using popup::PromptIcon;

void WatchedVideo::load() {
    video->loadVideo().then(bind(this, &WatchedVideo::show), bind(this, [this](const Ref<Error>&) {
                                prompts->showPrompt(phrase("view.videoAds.errorLoadVideo"),
                                                    PromptIcon::ERROR);
                            }));
}

void WatchedVideo::show() {
    if (offerWall->isShowed()) return;
    video->showVideo().then(bind(this, [this](const RewardItem& reward) { onReward(reward.rewardAmount); }));
}

void WatchedVideo::onReward(int amount) {
    prompts->showPrompt(phrase("view.videoAds.gained", amount), PromptIcon::INFO);
    if (!video->isSupported()) return; // a reconnect has ended the offer
    video->showAdDelaySeconds = pauseAfterView(*properties, video->adsViews);
    if (!video->isLastAdsTimeLeft()) video->startTimer();
}

} // namespace poker::ads
