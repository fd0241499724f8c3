#include "foundation/Wiring.h"

#include "ads/AdNetwork.h"
#include "ads/AdsOfPlayer.h"
#include "ads/RewardedVideoAdsService.h"
#include "ads/WatchedVideo.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::ads {

void wire(foundation::Wiring& to) {
    to.classes.singletons<AdsOfPlayer, RewardedVideoAdsService, WatchedVideo>();
    if (foundation::SystemUtil::isMobile()) {
        to.classes.map<IOfferWallAdsService>().toSingleton<AdNetworkOfferWallAdsService>();
    } else {
        to.classes.map<IOfferWallAdsService>().toSingleton<MockOfferWallAdsService>();
    }
}

} // namespace poker::ads
