#pragma once

#include "mvc/Injector.h"

namespace poker::foundation {
class ApplicationProperties;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::ads {

class IOfferWallAdsService;
class RewardedVideoAdsService;

// A video that the player has asked for: it is loaded and shown, he hears what it brought him, and the pause
// begins. Whoever offers videos keeps one of these; what goes on ends with it.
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
};

} // namespace poker::ads
