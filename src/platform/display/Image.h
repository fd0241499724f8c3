#pragma once

#include "display/DisplayObject.h"
#include "display/Texture.h"

namespace poker {

// Shows a texture.
class Image : public DisplayObject {
public:
    explicit Image(Ref<Texture> texture);

    const Ref<Texture>& texture() const noexcept { return texture_; }
    // The image keeps the size that it had; readjustSize() takes the texture's.
    void setTexture(Ref<Texture> texture);
    void readjustSize();

    std::uint32_t color() const noexcept { return color_; }
    void setColor(std::uint32_t color);
    void setInk(Ink ink);

    // The part of the texture, in its units, that stretches; what lies round it keeps its size. A grid as
    // high or as wide as the texture makes three slices. A texture can bring its own.
    void setScale9Grid(const Rectangle& grid);
    // Repeats the texture at its natural size instead of stretching it.
    void setTiled(bool isTiled);

    void render(Painter& painter) override;
    Rectangle localBounds() const override { return {0, 0, width_, height_}; }

private:
    void takeBoundGrid();

    Ref<Texture> texture_;
    double width_;
    double height_;
    std::uint32_t color_ = 0xFFFFFF;
    Rectangle grid_;
    bool hasOwnGrid_ = false; // it stays, whatever the texture
    bool isTiled_ = false;
    Ink ink_ = Ink::PLAIN;
};

// A rectangle of one colour.
class Quad : public Image {
public:
    Quad(double width, double height, std::uint32_t color = 0xFFFFFF) : Image(Texture::white()) {
        setScaleX(width);
        setScaleY(height);
        setColor(color);
    }
};

} // namespace poker
