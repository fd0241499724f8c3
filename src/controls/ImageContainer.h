#pragma once

#include "controls/LoadingBar.h"
#include "foundation/view/ViewUtil.h"
#include "kit/LayoutGroup.h"

namespace poker::controls {

// Shows one texture at the control's size.
class ImageControl : public Styled<ImageControl, Control> {
public:
    void setTexture(const Ref<Texture>& texture);
    const Ref<Texture>& texture() const noexcept { return texture_; }
    void setScaleMode(foundation::ScaleMode mode) { setStyle(mode_, mode, SIZE); }

protected:
    void draw() override;

private:
    Ref<Texture> texture_;
    Ref<Image> picture_;
    Style<foundation::ScaleMode> mode_{foundation::ScaleMode::NONE};
};

// A box that shows one picture, or a loading bar while there is none.
class ImageContainer : public Styled<ImageContainer, LayoutGroup> {
public:
    void setTexture(const Ref<Texture>& texture);
    const Ref<Texture>& texture() const noexcept { return texture_; }
    void clear() { setTexture(nullptr); }
    // Whether a picture is still to come: until then the loading bar turns.
    void setWaiting(bool isWaiting) { setProperty(isWaiting_, isWaiting); }

    void setTextureAlpha(double alpha) { setStyle(alpha_, alpha); }
    void setPadding(double padding) { setStyle(padding_, padding); }
    // All of the picture shows, unless another mode is set; what reaches over the box is cut off.
    void setScaleMode(foundation::ScaleMode mode) { setStyle(mode_, mode); }
    void setLoadingBarSize(double size) { setStyle(barSize_, size); }
    void setHideLoadingBar(bool isHidden) { setStyle(isBarHidden_, isHidden); }

protected:
    void draw() override;
    bool isPlaced(const DisplayObject& child) const override;

private:
    Ref<Texture> texture_;
    Ref<Image> picture_;
    Ref<LoadingBar> bar_ = make<LoadingBar>();
    bool isWaiting_ = true;
    Style<double> alpha_{1};
    Style<double> padding_{0};
    Style<foundation::ScaleMode> mode_{foundation::ScaleMode::PROPORTIONAL_INSIDE};
    Style<double> barSize_{10};
    Style<bool> isBarHidden_{false};
};

} // namespace poker::controls
