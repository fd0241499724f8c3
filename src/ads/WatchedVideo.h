#pragma once

#include "kernel/Subject.h"
#include "mvc/Injector.h"

namespace poker::foundation {
class ApplicationProperties;
}
namespace poker::market {
class AdsMarketProduct;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::ads {

class IOfferWallAdsService;
class RewardedVideoAdsService;

// A video that the player has asked for: it is loaded and shown, he hears what it brought him, and the pause
// begins. All pages that offer videos share it: one runs at a time, and goes on when its page has closed.
class WatchedVideo final : public Object {
public:
    void load();

private:
    void show();
    void onReward(int amount);

    Inject<RewardedVideoAdsService> video;
    Inject<IOfferWallAdsService> offerWall;
    Inject<foundation::ApplicationProperties> properties;
    Inject<popup::IPromptManager> prompts;
    Ref<market::AdsMarketProduct> running_; // whose video it is: a reconnect brings another offer
    Subject run_{this};
};

} // namespace poker::ads
