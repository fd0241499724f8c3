#include "display/GpuStage.h"

#include "display/Painter.h"
#include "kernel/Error.h"

namespace poker {

void GpuStage::resize(double width, double height) {
    if (width_ == width && height_ == height) return;
    width_ = width;
    height_ = height;
    requestDrawing();
    raise(DisplayEvent::RESIZE);
}

void GpuStage::setPixels(double width, double height) {
    pixels_ = {width, height};
    requestDrawing();
}

void GpuStage::setColor(std::uint32_t color) {
    color_ = color;
    requestDrawing();
}

Bitmap GpuStage::toBitmap() {
    if (!painter) throw Error("There is no screen to take a picture of");
    Bitmap picture = painter->toBitmap(*this, static_cast<int>(pixels_.x), static_cast<int>(pixels_.y));
    requestDrawing(); // the window may not have this frame yet
    return picture;
}

void GpuStage::render(Painter& painter) {
    needsDrawing_ = false;
    DisplayContainer::render(painter);
}

} // namespace poker
