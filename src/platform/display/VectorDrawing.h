#pragma once

#include <string>

#include "display/Texture.h"

namespace poker {

// A drawing without pixels, to be made into a picture of any size.
class VectorDrawing : public Object {
public:
    // From the text of an SVG file.
    explicit VectorDrawing(const std::string& svg);
    ~VectorDrawing() override;
    static Ref<VectorDrawing> fromFile(const std::string& file);

    double width() const noexcept { return width_; }
    double height() const noexcept { return height_; }
    Bitmap draw(int pixelWidth, int pixelHeight) const;

private:
    void* handle_;
    double width_ = 0;
    double height_ = 0;
};

} // namespace poker
