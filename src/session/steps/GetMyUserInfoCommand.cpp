#include "session/steps/GetMyUserInfoCommand.h"

#include "ads/AdsOfPlayer.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserInfoService.h"
#include "player/user/UserVIPModel.h"
#include "social/SocialService.h"

namespace poker::session {

using foundation::SystemUtil;
using foundation::TimeUtil;

void GetMyUserInfoCommand::execute() {
    setLimit(3);
}

void GetMyUserInfoCommand::executeInternal() {
    const char* os = SystemUtil::isIOS() ? "IOS" : SystemUtil::isAndroid() ? "ANDROID" : "PC";
    users->getMyUserInfo(responder(), social->realm(), os, foundation::EnvironmentUtil::gameVersionCode(),
                         social->userSocialModel()->email, 10);
}

Any GetMyUserInfoCommand::failure() const {
    using foundation::ServerError;
    return make<ServerError>(isAnswered() ? ServerError::PLAYER_REFUSED : ServerError::GET_MY_USER_INFO);
}

void GetMyUserInfoCommand::onResult(const player::GetMyUserInfoContract* answer) {
    if (!answer || !answer->profile) throw Error("The answer has no profile");
    player::UserProfileContract profile = *answer->profile;
    profile.photoBig = social->userSocialModel()->photoBig;
    profile.photoSmall = social->userSocialModel()->photoSmall;
    foundation::CurrentDateTimeUtil::setServerUTCDateTime(answer->serverTimeMilliseconds);
    user->videoBan.cancel(); // it may have been lifted while he was away
    if (!answer->videoBanEndDate.empty())
        user->videoBan.set(TimeUtil::parseDateFromISO8601(answer->videoBanEndDate),
                           answer->videoBanReasonTag);
    user->setProfileModel(profile);
    user->freeNickChange = !profile.isNickWasChanged;
    if (profile.userVIPModel) {
        user->setVipModel(*profile.userVIPModel);
    } else {
        user->vip().isVIP.set(false); // it may have ended while he was away
    }
    constexpr int TUTORIAL_STEPS = 4;
    if (profile.tutorialStepsPassed < TUTORIAL_STEPS) info->updateTutorialStep();
    ads->setUp({.userId = user->globalUserId(),
                .isPaid = answer->isPaid,
                .views = profile.adsViews,
                .lastView = profile.lastAdsView});
    dispatchComplete(true);
}

} // namespace poker::session
