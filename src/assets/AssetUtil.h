#pragma once

#include "assets/ResourceManager.h"
#include "display/DisplayContainer.h"

namespace poker::assets {

// The program's one manager of textures.
//
//     make<Image>(AssetUtil::getInstance()->getTexture("button_icon_message"))
class AssetUtil final : public ResourceManager {
public:
    static const Ref<AssetUtil>& getInstance();

    // Which pack of pictures suits a screen so many pixels high.
    static double calculateScaleFactor(double screenHeight);

    // The table of the lists: two halves of one picture, for a stage of this size.
    Ref<DisplayContainer> getTableImage(double stageWidth, double stageHeight) const;
};

} // namespace poker::assets
