#pragma once

#include "display/DisplayObject.h"
#include "display/Texture.h"
#include "display/VectorDrawing.h"

namespace poker {

// Shows a drawing as sharp as the screen can: it is made into pixels for the size at which it shows. While
// that changes, as when the player drags the window's edge, the last pixels are stretched.
class VectorImage final : public DisplayObject {
public:
    explicit VectorImage(Ref<VectorDrawing> drawing) : drawing_(std::move(drawing)) {}
    // White becomes this colour.
    void setColor(std::uint32_t color);

    void render(Painter& painter) override;
    Rectangle localBounds() const override { return {0, 0, drawing_->width(), drawing_->height()}; }

protected:
    // The window may have another size when it comes back.
    void onRemovedFromStage() override { texture_ = nullptr; }

private:
    void drawAnew();

    Ref<VectorDrawing> drawing_;
    std::uint32_t color_ = 0xFFFFFF;
    Ref<Texture> texture_; // none: it is made with the next frame
    Point pixels_;         // of the last frame
    Ref<Registration> resizing_;
};

} // namespace poker
