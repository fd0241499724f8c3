#include "foundation/Wiring.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "social/AccountManagers.h"
#include "social/SocialModel.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"
#include "social/WebSharingManager.h"
#include "social/posts/InviteFriendCommand.h"
#include "social/posts/SavePhotoCommand.h"
#include "social/posts/WallPostCommands.h"

namespace poker::social {

using foundation::SystemUtil;

namespace {

// The player has chosen how to sign in.
class SocialAuthTypeChangeCommand final : public Command {
public:
    void execute() override { social->auth(*authType); }

private:
    InjectData<foundation::ApplicationEvent::ON_USER_SOCIAL_CHANGE> authType;
    Inject<SocialService> social;
};

// Only where networks take posts, so not in a desktop's program: a post is offered if its event has a
// listener.
void wirePosts(EventCommandMap& events) {
    events.map(WallPostEvent::POST_NEW_LEVEL).toCommand<WallPostNewLevelCommand>();
    events.map(WallPostEvent::POST_NEW_STATUS).toCommand<WallPostNewStatusCommand>();
    events.map(WallPostEvent::POST_NEW_ACHIEVEMENT).toCommand<WallPostNewAchievementCommand>();
    events.map(WallPostEvent::POST_NEW_GIFT).toCommand<WallPostGiftCommand>();
    events.map(WallPostEvent::POST_NEW_ELEMENT_COLLECTION).toCommand<WallPostElementCollectionCommand>();
    events.map(WallPostEvent::POST_FULL_COLLECTION).toCommand<WallPostFullCollectionCommand>();
    events.map(WallPostEvent::POST_VIP_STATUS).toCommand<WallPostVipStatusCommand>();
    events.map(WallPostEvent::POST_LOYALTY).toCommand<WallpostLoyaltyCommand>();
    events.map(WallPostEvent::SAVE_PHOTO).toCommand<SavePhotoCommand>();
}

} // namespace

void wire(foundation::Wiring& to) {
    to.classes.singletons<SocialModel, SocialService, WallPostService>();
    to.classes.map<ISocialService>().toSame<SocialService>();
    to.classes.map<player::ISocialFriends>().toSame<SocialService>();
    if (SystemUtil::isAndroid()) {
        to.classes.map<IAccountManager>().toSingleton<AndroidAccountManager>();
    } else if (SystemUtil::isIOS()) {
        to.classes.map<IAccountManager>().toSingleton<IosAccountManager>();
    } else {
        to.classes.map<IAccountManager>().toSingleton<DevAccountManager>();
    }
    if (SystemUtil::webLaunch()) {
        to.classes.map<ISharingManager>().toSingleton<WebSharingManager>();
        wirePosts(to.events);
    } else if (SystemUtil::isDesktop()) {
        to.classes.map<ISharingManager>().toSingleton<LocalSharingManager>();
    }
    to.events.map(WallPostEvent::INVITE_FRIEND)
        .toCommand<InviteFriendCommand>()
        .withGuards<InviteFriendGuard>();
    to.events.map(foundation::ApplicationEvent::ON_USER_SOCIAL_CHANGE)
        .toCommand<SocialAuthTypeChangeCommand>();
}

} // namespace poker::social
