#pragma once

#include <map>

#include "display/Image.h"
#include "kit/ButtonState.h"

namespace poker {

// An image that follows the state of its control with other textures and tints.
class ImageSkin : public Image, public IStateObserver {
public:
    explicit ImageSkin(const Ref<Texture>& texture);

    void setTextureFor(ButtonState state, Ref<Texture> texture) { textures_[state] = std::move(texture); }
    // For all selected states without a texture of their own.
    void setSelectedTexture(const Ref<Texture>& texture);
    void setColorFor(ButtonState state, std::uint32_t color) { colors_[state] = color; }

    void onState(ButtonState state) override;

private:
    Ref<Texture> defaultTexture_;
    std::map<ButtonState, Ref<Texture>> textures_;
    std::map<ButtonState, std::uint32_t> colors_;
};

} // namespace poker
