#include "controls/View.h"

#include "assets/AssetUtil.h"
#include "display/GpuStage.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/view/ViewUtil.h"
#include "runtime/ProgramFiles.h"

namespace poker::controls {

using assets::AssetUtil;

void StageGroup::onAddedToStage() {
    LayoutGroup::onAddedToStage();
    const auto fill = [this] { setSize(stage()->stageWidth(), stage()->stageHeight()); };
    fill();
    stage()->listen(DisplayEvent::RESIZE, this, fill);
}

Words phrase(std::string key, std::vector<Any> arguments) {
    return Words::phrase([key = std::move(key), arguments = std::move(arguments)]() -> std::string {
        std::vector<Any> said = arguments;
        for (Any& argument : said) {
            if (const auto* words = argument.find<Words>()) argument = words->text();
        }
        return foundation::LocaleUtil::getInstance()->getPhrase(key, said);
    });
}

Ref<Image> picture(std::string_view name, double square) {
    auto image = make<Image>(AssetUtil::getInstance()->getTexture(name));
    if (!std::isnan(square))
        foundation::ViewUtil::scale(*image, square, square, foundation::ScaleMode::PROPORTIONAL_INSIDE);
    return image;
}

Ref<Image> scale9(const std::string& name) {
    return AssetUtil::getInstance()->getScale9Image(name);
}

Ref<VectorImage> drawing(std::string_view name) {
    const std::string file = "art/" + std::string(name) + ".svg";
    return make<VectorImage>(VectorDrawing::fromFile(programFile(file).string()));
}

} // namespace poker::controls
