#include "kit/ImageSkin.h"

namespace poker {

ImageSkin::ImageSkin(const Ref<Texture>& texture) : Image(texture), defaultTexture_(texture) {}

void ImageSkin::setSelectedTexture(const Ref<Texture>& texture) {
    textures_[ButtonState::ANY_SELECTED] = texture;
}

void ImageSkin::onState(ButtonState state) {
    auto texture = textures_.find(state);
    if (texture == textures_.end() && isSelected(state)) texture = textures_.find(ButtonState::ANY_SELECTED);
    setTexture(texture == textures_.end() ? defaultTexture_ : texture->second);
    const auto color = colors_.find(state);
    setColor(color == colors_.end() ? 0xFFFFFF : color->second);
}

} // namespace poker
