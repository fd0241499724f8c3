#include "foundation/Wiring.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "social/AccountManagers.h"
#include "social/LocalSharingManager.h"
#include "social/SocialModel.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"

namespace poker::social {

namespace {

// The player has chosen how to sign in.
class SocialAuthTypeChangeCommand final : public Command {
public:
    void execute() override { social->auth(*authType); }

private:
    InjectData<foundation::ApplicationEvent::ON_USER_SOCIAL_CHANGE> authType;
    Inject<SocialService> social;
};

} // namespace

void wire(foundation::Wiring& to) {
    to.classes.singletons<SocialModel, SocialService, WallPostService>();
    to.classes.map<ISocialService>().toSame<SocialService>();
    to.classes.map<player::ISocialFriends>().toSame<SocialService>();
    if (foundation::SystemUtil::isDesktop())
        to.classes.map<ISharingManager>().toSingleton<LocalSharingManager>();
    if (foundation::SystemUtil::isAndroid()) {
        to.classes.map<IAccountManager>().toSingleton<AndroidAccountManager>();
    } else {
        to.classes.map<IAccountManager>().toSingleton<DevAccountManager>();
    }
    to.events.map(foundation::ApplicationEvent::ON_USER_SOCIAL_CHANGE)
        .toCommand<SocialAuthTypeChangeCommand>();
}

} // namespace poker::social
