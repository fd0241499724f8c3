#pragma once

#include "assets/pictures/RemotePicture.h"
#include "kernel/Subject.h"
#include "mvc/Mediator.h"
#include "profile/Avatar.h"

namespace poker::assets {
class DeviceService;
}

namespace poker::profile {

// Shows a player in his avatar, whatever kind it is.
class AvatarMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void show(const Ref<player::UserBaseModel>& user);
    void showPhoto(const Ref<Texture>& photo) { view->setAvatarTexture(photo); }
    void showName();

    Inject<Avatar> view;
    Inject<assets::DeviceService> device;
    Ref<player::UserBaseModel> user_;
    Subject shown_{this};
    assets::RemotePicture photo_{bind(this, &AvatarMediator::showPhoto)};
};

} // namespace poker::profile
