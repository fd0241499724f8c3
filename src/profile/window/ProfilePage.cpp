#include "profile/window/ProfilePage.h"

#include "assets/AssetUtil.h"

namespace poker::profile {

void showLoadError(ProfilePage& page) {
    page.setShowLoadingBar(false);
    page.showEmptyContent(phrase("popups.loadError"));
}

Ref<Image> tiles() {
    const auto ground = make<Image>(assets::AssetUtil::getInstance()->getTileTextureForPlatform());
    ground->setTiled(true);
    return ground;
}

} // namespace poker::profile
