#include "profile/AvatarMediator.h"

#include "assets/locales/DeviceService.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "player/user/UserBaseModel.h"
#include "player/user/UserProfileModel.h"
#include "profile/GameAvatar.h"

namespace poker::profile {

void AvatarMediator::initialize() {
    if (auto* seat = dynamic_cast<GameAvatar*>(view.get())) {
        bus->listen(foundation::ApplicationEvent::ON_LANGUAGE_CHANGED, this,
                    [this, seat] { seat->setLocale(device->currentLocaleCode()); });
    }
    show(view->data());
    view->listen(ControlEvent::CHANGE, this, [this] { show(view->data()); });
}

void AvatarMediator::destroy() {
    show(nullptr);
}

void AvatarMediator::show(const Ref<player::UserBaseModel>& user) {
    if (user_ && user && user_->globalUserId() == user->globalUserId()) return;
    if (user_) {
        photo_.clear();
        view->clear();
        shown_.renew();
    }
    user_ = user;
    if (!user_) return;
    player::UserProfileModel& profile = user_->profile();
    // Without a size, so that all who show him share one texture.
    photo_.load(profile.photoBigUrl(), {.scaleMode = foundation::ScaleMode::PROPORTIONAL_OUTSIDE});
    if (!dynamic_cast<ExtendedAvatar*>(view.get())) return;
    showName();
    shown_.listen(profile.nickName.changed, [this] { showName(); });
    shown_.listen(profile.pokerLevel.changed, [this] { showName(); });
    auto* seat = dynamic_cast<GameAvatar*>(view.get());
    if (seat && foundation::SystemUtil::isDesktopOS()) seat->setMobile(profile.isMobile());
}

void AvatarMediator::showName() {
    auto& named = dynamic_cast<ExtendedAvatar&>(*view);
    named.setNickName(user_->nickName());
    named.setLevel(toInt32(user_->profile().pokerLevel));
}

} // namespace poker::profile
