/*
 * Gives out the program's one texture manager, picks a pack of pictures by screen height, and
 * draws the lists' table from one half shown twice.
 */
#include "assets/AssetUtil.h"

#include "foundation/platform/SystemUtil.h"
#include "foundation/view/ViewUtil.h"

namespace poker::assets {

const Ref<AssetUtil>& AssetUtil::getInstance() {
    static const Ref<AssetUtil> instance = make<AssetUtil>();
    return instance;
}

double AssetUtil::calculateScaleFactor(double screenHeight) {
    if (!foundation::SystemUtil::isAppRuntime()) return 2;
    // The limits belong to the smaller pack: 640 gives 2, 641 gives 3.
    return screenHeight <= 320 ? 1 : screenHeight <= 640 ? 2 : 3;
}

Ref<DisplayContainer> AssetUtil::getTableImage(double stageWidth, double stageHeight) const {
    const double width = stageWidth * 0.7;
    const double height = stageHeight * (foundation::SystemUtil::isAppRuntime() ? 0.55 : 0.45);
    auto table = make<DisplayContainer>();
    const auto half = [&] {
        auto image = make<Image>(getTexture("table_half"));
        foundation::ViewUtil::scale(*image, width / 2, height, foundation::ScaleMode::PROPORTIONAL_INSIDE);
        table->addChild(image);
        return image;
    };
    const auto left = half();
    const auto right = half();
    right->setScaleX(-right->scaleX());
    // Mirrored, the right half reaches back to the left from its x. With halves 100 wide, x is 199
    // and it covers 99 to 199, one unit over the left half.
    right->setX(2 * left->width() - 1); // no gap in the middle
    return table;
}

} // namespace poker::assets
