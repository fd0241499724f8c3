#include "display/VectorImage.h"

#include "display/GpuStage.h"
#include "display/Painter.h"
#include "kernel/Loop.h"

namespace poker {

void VectorImage::setColor(std::uint32_t color) {
    if (color_ == color) return;
    color_ = color;
    changed();
}

void VectorImage::render(Painter& painter) {
    const double scale = stage()->contentScale();
    // As floats, lengths that differ only by an error of calculation take the same pixels.
    const auto rounded = [scale](double units) {
        return std::round(static_cast<float>(std::abs(units) * scale));
    };
    const Rectangle all = localBounds();
    const Point pixels{rounded(all.width * scaleX()), rounded(all.height * scaleY())};
    if (!texture_) {
        texture_ = Texture::fromBitmap(drawing_->draw(static_cast<int>(pixels.x), static_cast<int>(pixels.y)),
                                       scale);
    } else if (pixels != pixels_) {
        constexpr double REST = 200; // milliseconds without another size
        if (resizing_) resizing_->remove();
        resizing_ = Loop::current().after(REST, bind(this, &VectorImage::drawAnew));
    }
    pixels_ = pixels;
    painter.addQuad(all, *texture_, {0, 0, 1, 1}, color_);
}

void VectorImage::drawAnew() {
    texture_ = nullptr;
    changed();
}

} // namespace poker
