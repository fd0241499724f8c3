#include "ads/RewardedVideoAdsService.h"

#include <cmath>

#include "foundation/properties/ApplicationProperties.h"
#include "foundation/time/TimeUtil.h"

namespace poker::ads {

using foundation::CurrentDateTimeUtil;
using foundation::TimeUtil;

namespace {
Ref<Error> unsupported() {
    return make<Error>("RewardedVideoAd is not supported");
}
} // namespace

double pauseAfterView(const foundation::ApplicationProperties& properties, double adsViews) {
    const int every = toInt32(properties.getProperty("pauseRewardedVideoEveryTime").number());
    const bool isEveryTime = every != 0 && std::fmod(adsViews, every) == 0;
    return properties
        .getProperty(isEveryTime ? "everyTimeRewardedVideoPauseSeconds" : "defaultRewardedVideoPauseSeconds")
        .number();
}

void RewardedVideoAdsService::init(const Ref<market::AdsMarketProduct>& product) {
    if (!sdkFactory) throw Error("Sdk factory is null");
    product_ = product;
    sdk_ = sdkFactory();
    sdk_->init().then(bind(this, [this] { initSignal.dispatch(); }));
}

void RewardedVideoAdsService::dispose() {
    endSubscriptions();
    adsViews = 0;
    sdkFactory = nullptr;
    countdown_ = nullptr;
    if (sdk_) sdk_->dispose();
    sdk_ = nullptr;
    product_ = nullptr;
}

Promise<> RewardedVideoAdsService::loadVideo() {
    if (!isSupported()) return foundation::rejected(unsupported());
    logger->debug("load video");
    Promise<> load = sdk_->loadVideo();
    load.then(bind(this, [this] { logger->debug("load Video complete"); }),
              bind(this, [this](const Ref<Error>& error) {
                  logger->warn("load Video error: {0}", error->text());
              }));
    return load;
}

Promise<RewardItem> RewardedVideoAdsService::showVideo() {
    if (!isSupported()) return foundation::rejected<RewardItem>(unsupported());
    Promise<RewardItem> show = sdk_->showVideo();
    show.then(bind(this, &RewardedVideoAdsService::onShown), bind(this, [this](const Ref<Error>& error) {
                  logger->error("show Video error: {0}", error->text());
                  reload();
              }));
    return show;
}

void RewardedVideoAdsService::onShown(const RewardItem& reward) {
    double& expected = product_->currency->amount;
    if (reward.rewardAmount != expected) {
        logger->fatal("Wrong reward amount, expected: {0}, actual: {1}", expected, reward.rewardAmount);
        expected = reward.rewardAmount;
    }
    product_->lastViewDateTime = CurrentDateTimeUtil::getServerDateTime();
    ++adsViews;
    logger->debug("show Video Complete: {0}, adsViews: {1}, lastAdsViewDateTime: {2}", reward.rewardAmount,
                  adsViews, product_->lastViewDateTime);
    reload();
}

void RewardedVideoAdsService::reload() {
    if (loadVideoAfterAdsView) loadVideo();
}

bool RewardedVideoAdsService::isLastAdsTimeLeft() const {
    return CurrentDateTimeUtil::getServerDateTime() - product_->lastViewDateTime >
           TimeUtil::getMillisecondsFromSeconds(showAdDelaySeconds);
}

void RewardedVideoAdsService::startTimer() {
    if (!countdown_) {
        countdown_ = make<foundation::DateTimer>();
        countdown_->updated.add(bind(this, &RewardedVideoAdsService::onTick));
    }
    countdown_->setStartDateTime(product_->lastViewDateTime);
    countdown_->setEndDateTime(product_->lastViewDateTime +
                               TimeUtil::getMillisecondsFromSeconds(showAdDelaySeconds));
    countdown_->start();
}

void RewardedVideoAdsService::stopTimer() {
    if (countdown_) countdown_->stop();
}

void RewardedVideoAdsService::onTick() {
    const double timeLeft = std::max(0.0, countdown_->timeLeft());
    product_->timeLeftMilliseconds.set(timeLeft);
    product_->isEnabled.set(timeLeft == 0);
    if (timeLeft == 0) stopTimer();
}

} // namespace poker::ads
