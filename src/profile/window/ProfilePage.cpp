#include "profile/window/ProfilePage.h"

#include "assets/AssetUtil.h"

namespace poker::profile {

Ref<Image> tiles() {
    const auto ground = make<Image>(assets::AssetUtil::getInstance()->getTileTextureForPlatform());
    ground->setTiled(true);
    return ground;
}

} // namespace poker::profile
