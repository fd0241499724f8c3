#include "display/GpuStage.h"

#include "display/Painter.h"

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

void GpuStage::render(Painter& painter) {
    needsDrawing_ = false;
    DisplayContainer::render(painter);
}

} // namespace poker
