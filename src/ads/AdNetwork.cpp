#include "ads/AdNetwork.h"

#include "foundation/errors/Errors.h"
#include "foundation/text/StringUtil.h"

namespace poker::ads {

using foundation::StringUtil;

namespace {

const EventName<AdNetworkEvent, Text> VIDEO_EVENTS[] = {
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_OPENED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_CLOSED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AVAILABILITY_CHANGED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_STARTED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_ENDED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_REWARDED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_SHOW_FAILED,
    AdNetworkEvent::ON_REWARDED_VIDEO_AD_CLICKED};
const EventName<AdNetworkEvent, Text> OFFER_WALL_EVENTS[] = {
    AdNetworkEvent::ON_OFFER_WALL_AVAILABLE,          AdNetworkEvent::ON_OFFER_WALL_OPENED,
    AdNetworkEvent::ON_OFFER_WALL_SHOW_FAILED,        AdNetworkEvent::ON_OFFER_WALL_AD_CREDITED,
    AdNetworkEvent::ON_GET_OFFER_WALL_CREDITS_FAILED, AdNetworkEvent::ON_OFFER_WALL_CLOSED};

void logEvent(ILogger& logger, const Text& data, const AdNetworkEvent& event) {
    const std::string type(event.type());
    if (!StringUtil::isTextValid(data)) return logger.debug("event handle, type: {0}", type);
    try {
        const bool isError = !parseJson(data)["error_description"].isNone();
        if (isError) return logger.error("event handle, type: {0}, data: {1}", type, data);
        logger.debug("event handle, type: {0}, data: {1}", type, data);
    } catch (...) {
        logger.error("event handle, type: {0}, error: {1}", type, currentError()->text());
    }
}

} // namespace

Ref<Error> adNetworkError(const Text& data) {
    try {
        const Json value = parseJson(data);
        return make<Error>(value["error_description"].text(), toInt32(value["error_code"].number()));
    } catch (...) {
        return currentError();
    }
}

void AdNetworkExtension::start(const std::string&, const std::vector<std::string>&) {
    throw foundation::EnvironmentError("This device has no ad network");
}

void AdNetworkSdkInitializer::init(const std::string& appKey, const std::vector<std::string>& adUnits) {
    if (initialized) return;
    initialized = true;
    AdNetworkExtension& extension = *AdNetworkExtension::instance();
    if (StringUtil::isTextValid(userId_)) extension.setUserId(userId_);
    if (!offerwallParams_.isNone()) extension.setOfferwallCustomParams(toJson(offerwallParams_));
    if (!videoParams_.isNone()) extension.setRewardedVideoServerParameters(toJson(videoParams_));
    extension.start(appKey, adUnits);
}

Promise<> AdNetworkRewardedVideoSdk::init() {
    if (!StringUtil::isTextValid(userId_)) return foundation::rejected(make<Error>("UserId is invalid"));
    for (const auto& name : VIDEO_EVENTS)
        AdNetworkExtension::instance()->listen(name, this, &AdNetworkRewardedVideoSdk::onEvent);
    AdNetworkExtension::instance()->shouldTrackNetworkState();
    return foundation::fulfilled();
}

void AdNetworkRewardedVideoSdk::dispose() {
    endSubscriptions();
    reward_.reset();
    show_ = nullptr;
    userId_ = {};
}

Promise<> AdNetworkRewardedVideoSdk::loadVideo() {
    return AdNetworkExtension::instance()->isRewardedVideoAvailable()
               ? foundation::fulfilled()
               : foundation::rejected(make<Error>("RewardedVideo not available"));
}

Promise<RewardItem> AdNetworkRewardedVideoSdk::showVideo() {
    AdNetworkExtension& extension = *AdNetworkExtension::instance();
    if (!extension.isRewardedVideoAvailable())
        return foundation::rejected<RewardItem>(make<Error>("Video not available"));
    if (!show_) {
        const auto show = show_ = make<Deferred<RewardItem>>();
        extension.setDynamicUserId(userId_);
        extension.showRewardedVideo(placement_);
        return show->promise();
    }
    return show_->promise();
}

void AdNetworkRewardedVideoSdk::onReward(const Text& data) {
    reward_.reset();
    try {
        const Json reward = parseJson(data);
        reward_ = RewardItem{reward["placement_reward_name"].text(),
                             toInt32(reward["placement_reward_amount"].number())};
    } catch (...) {
        logger_->error("onReward error, error: {0}, eventData: {1}", currentError()->text(), data);
    }
}

void AdNetworkRewardedVideoSdk::onEvent(const Text& data, AdNetworkEvent& event) {
    logEvent(*logger_, data, event);
    const EventType& type = event.eventType();
    if (type == AdNetworkEvent::ON_REWARDED_VIDEO_AD_REWARDED) return onReward(data);
    const bool isClosed = type == AdNetworkEvent::ON_REWARDED_VIDEO_AD_CLOSED;
    if (!isClosed && type != AdNetworkEvent::ON_REWARDED_VIDEO_AD_SHOW_FAILED) return;
    const Ref<Deferred<RewardItem>> show = std::exchange(show_, nullptr);
    const Maybe<RewardItem> reward = std::exchange(reward_, std::nullopt);
    if (!show) return;
    if (isClosed && reward) return show->resolve(*reward);
    show->reject(isClosed ? make<foundation::CloseError>("Rewarded video closed") : adNetworkError(data));
}

Promise<> AdNetworkOfferWallAdsService::init(const Ref<market::OfferWallProduct>& product) {
    if (!init_) {
        logger->debug("init");
        init_ = make<Deferred<>>();
        product_ = product;
        for (const auto& name : OFFER_WALL_EVENTS)
            AdNetworkExtension::instance()->listen(name, this, &AdNetworkOfferWallAdsService::onEvent);
    }
    return init_->promise();
}

void AdNetworkOfferWallAdsService::dispose() {
    endSubscriptions();
    availableChangeSignal().removeAll();
    product_ = nullptr;
    init_ = nullptr;
    isShowed_ = false;
}

Promise<> AdNetworkOfferWallAdsService::showOfferWall(const Text& placement) {
    AdNetworkExtension& extension = *AdNetworkExtension::instance();
    if (!extension.isOfferwallAvailable()) {
        logger->error("offerWall not available");
        return foundation::rejected(make<Error>("OfferWall not available"));
    }
    logger->debug("show offerWall, placementName: {0}", placement);
    extension.showOfferwall(placement);
    isShowed_ = true;
    return foundation::fulfilled();
}

void AdNetworkOfferWallAdsService::onEvent(const Text& data, AdNetworkEvent& event) {
    logEvent(*logger, data, event);
    const EventType& type = event.eventType();
    if (type == AdNetworkEvent::ON_OFFER_WALL_AVAILABLE && init_) init_->resolve();
    if (type == AdNetworkEvent::ON_OFFER_WALL_OPENED) isShowed_ = true;
    if (type == AdNetworkEvent::ON_OFFER_WALL_SHOW_FAILED || type == AdNetworkEvent::ON_OFFER_WALL_CLOSED)
        isShowed_ = false;
}

} // namespace poker::ads
