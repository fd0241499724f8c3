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

void GpuStage::setContentScale(double scale) {
    contentScale_ = scale;
    requestDrawing();
}

void GpuStage::setColor(std::uint32_t color) {
    color_ = color;
    requestDrawing();
}

Bitmap GpuStage::toBitmap() {
    if (!painter) throw Error("There is no screen to take a picture of");
    const auto pixels = [this](double units) { return static_cast<int>(std::lround(units * contentScale_)); };
    Bitmap picture = painter->toBitmap(*this, pixels(width_), pixels(height_));
    requestDrawing(); // the window may not have this frame yet
    return picture;
}

void GpuStage::render(Painter& painter) {
    needsDrawing_ = false;
    DisplayContainer::render(painter);
}

} // namespace poker
