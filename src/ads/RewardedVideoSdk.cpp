#include "ads/RewardedVideoSdk.h"

#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/time/TimeUtil.h"

namespace poker::ads {

using foundation::TimeUtil;

Promise<> MockRewardedVideoAdsSdk::init() {
    return foundation::fulfilled();
}

bool MockRewardedVideoAdsSdk::isSupported() const {
    return !foundation::EnvironmentUtil::isProductionEnvironment();
}

Promise<> MockRewardedVideoAdsSdk::loadVideo() {
    if (!load_) {
        load_ = make<Deferred<>>();
        Loop::current().after(TimeUtil::getMillisecondsFromSeconds(loadVideoDelaySeconds), bind(this, [this] {
                                  const Ref<Deferred<>> load = std::exchange(load_, nullptr);
                                  if (loadVideoAdMakeError)
                                      return load->reject(make<Error>("Simulate load video error"));
                                  load->resolve();
                              }));
    }
    return load_->promise();
}

Promise<RewardItem> MockRewardedVideoAdsSdk::showVideo() {
    if (!show_) {
        show_ = make<Deferred<RewardItem>>();
        Loop::current().after(TimeUtil::getMillisecondsFromSeconds(showVideoDelaySeconds), bind(this, [this] {
                                  const Ref<Deferred<RewardItem>> show = std::exchange(show_, nullptr);
                                  if (showVideoMakeError)
                                      return show->reject(make<Error>("Simulate show video error"));
                                  if (onWatched) onWatched();
                                  show->resolve(RewardItem{"dev_chips", reward_});
                              }));
    }
    return show_->promise();
}

void MockRewardedVideoAdsSdk::dispose() {
    endSubscriptions();
    load_ = nullptr;
    show_ = nullptr;
}

} // namespace poker::ads
