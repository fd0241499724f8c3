#include "theme/Look.h"

#include <cxxabi.h>

#include "foundation/view/ViewUtil.h"

namespace poker::theme {

using foundation::ScaleMode;
using foundation::ViewUtil;

Ref<Image> Look::image(const std::string& picture, double square) const {
    auto made = image(picture);
    ViewUtil::scale(*made, square, square, ScaleMode::PROPORTIONAL_INSIDE);
    return made;
}

Ref<ImageSkin> Look::skin(const std::string& picture, const Tints& tints) const {
    auto made = make<ImageSkin>(texture(picture));
    for (std::size_t state = 0; state < tints.size(); ++state)
        made->setColorFor(static_cast<ButtonState>(state), tints[state]);
    made->setColor(tints[0]);
    return made;
}

Ref<ImageSkin> Look::skin(const std::string& picture, const Tints& tints, double width, double height) const {
    auto made = skin(picture, tints);
    made->setWidth(width);
    made->setHeight(height);
    return made;
}

Ref<ImageSkin> Look::icon(const std::string& picture, double square, const Tints& tints) const {
    auto made = skin(picture, tints);
    ViewUtil::scale(*made, square, square, ScaleMode::PROPORTIONAL_INSIDE);
    return made;
}

Ref<ImageSkin> Look::tile(const Tints& tints) const {
    auto made = make<ImageSkin>(assets_->getTileTextureForPlatform());
    for (std::size_t state = 0; state < tints.size(); ++state)
        made->setColorFor(static_cast<ButtonState>(state), tints[state]);
    made->setTiled(true);
    return made;
}

std::string Look::kindOf(const std::type_info& type) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    const std::string name = readable;
    std::free(readable);
    return name.substr(name.rfind(':') + 1);
}

} // namespace poker::theme
