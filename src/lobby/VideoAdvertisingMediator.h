#pragma once

#include "kernel/Subject.h"
#include "mvc/Mediator.h"

namespace poker::ads {
class RewardedVideoAdsService;
class WatchedVideo;
} // namespace poker::ads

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

    Inject<TopLobbyView> view;
    Inject<ads::RewardedVideoAdsService> video;
    Inject<ads::WatchedVideo> watched;
    Subject offer_{this};
};

} // namespace poker::lobby
