#pragma once

#include "display/Image.h"
#include "kit/Control.h"

namespace poker::profile {

// The ring round a seat that empties clockwise while its player thinks, from one colour to another.
class AvatarProgress : public Styled<AvatarProgress, Control> {
public:
    double ratio() const noexcept { return ratio_; }
    // The share of the time that has passed.
    void setRatio(double ratio);
    void setBackGroundSkin(const Ref<Image>& skin);
    // The order in which the ring empties: first where the texture is faintest.
    void setMaskSkin(Ref<Texture> sweep) { setStyle(sweep_, std::move(sweep)); }
    // They show with the next change of the ratio.
    void setStarColor(std::uint32_t color) { setStyle(startColor_, color, 0); }
    void setEndColor(std::uint32_t color) { setStyle(endColor_, color, 0); }

protected:
    void draw() override;

private:
    double ratio_ = 0;
    Style<Ref<Image>> skin_;
    Style<Ref<Texture>> sweep_;
    Style<std::uint32_t> startColor_{0xABA537};
    Style<std::uint32_t> endColor_{0xF93D1E};
    Ref<Image> ring_;
};

} // namespace poker::profile
