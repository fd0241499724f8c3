#pragma once

#include "kernel/Subject.h"
#include "mvc/Mediator.h"

namespace poker::ads {
class IOfferWallAdsService;
class RewardedVideoAdsService;
} // namespace poker::ads

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::popup {
class IPromptManager;
}

namespace poker::lobby {

class TopLobbyView;

// Offers chips for watching a video, where there are videos.
class VideoAdvertisingMediator final : public Mediator {
public:
    void initialize() override;

private:
    void follow();
    void showAvailable();
    void showTimeLeft();
    void load();
    void watch();
    void onReward(int amount);

    Inject<TopLobbyView> view;
    Inject<ads::RewardedVideoAdsService> video;
    Inject<ads::IOfferWallAdsService> offerWall;
    Inject<foundation::ApplicationProperties> properties;
    Inject<popup::IPromptManager> prompts;
    Subject offer_{this};
};

} // namespace poker::lobby
