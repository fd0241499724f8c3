#include "display/Texture.h"

#include <GLES3/gl3.h>

#include <bit>

#include "display/GpuContext.h"
#include "display/PhotoPace.h"

namespace poker {

namespace {
// Each pixel is the mean of four.
Bitmap halve(const Bitmap& large) {
    Bitmap small(std::max(1, large.width / 2), std::max(1, large.height / 2));
    const int right = large.width > 1 ? 4 : 0;
    const int below = large.height > 1 ? 1 : 0;
    for (int y = 0; y < small.height; ++y) {
        const std::uint8_t* upper = large.at(0, 2 * y);
        const std::uint8_t* lower = large.at(0, 2 * y + below);
        std::uint8_t* mean = small.at(0, y);
        for (int x = 0; x < small.width; ++x, upper += 8, lower += 8, mean += 4)
            for (int i = 0; i < 4; ++i)
                mean[i] = static_cast<std::uint8_t>(
                    (upper[i] + upper[i + right] + lower[i] + lower[i + right] + 2) / 4);
    }
    return small;
}

// Done here, a GPU without hardware needn't draw each level.
void loadMipmaps(const Bitmap& bitmap) {
    Bitmap level;
    const Bitmap* larger = &bitmap;
    for (int number = 1; larger->width > 1 || larger->height > 1; ++number) {
        level = halve(*larger);
        larger = &level;
        glTexSubImage2D(GL_TEXTURE_2D, number, 0, 0, level.width, level.height, GL_RGBA, GL_UNSIGNED_BYTE,
                        level.pixels.data());
    }
}
} // namespace

GpuPixels::~GpuPixels() {
    if (handle_ && context_ == GpuContext::number()) glDeleteTextures(1, &handle_);
}

void GpuPixels::reloadRows(int first, int end) noexcept {
    if (staleStart_ >= staleEnd_) {
        staleStart_ = first;
        staleEnd_ = end;
    } else {
        staleStart_ = std::min(staleStart_, first);
        staleEnd_ = std::max(staleEnd_, end);
    }
}

unsigned GpuPixels::handle() {
    const bool isLost = context_ != GpuContext::number();
    const bool isNew = !handle_ || isLost || hasMipmaps_ != isMipmapped_;
    const bool isStale = staleStart_ < staleEnd_;
    if (!isNew && !isStale) return handle_;
    if (isNew && isMipmapped_ && !PhotoPace::hasTime()) {
        static const Ref<Texture> nothing = Texture::fromBitmap(Bitmap(1, 1));
        return nothing->pixels()->handle();
    }
    const Bitmap& bitmap = source_->load();
    if (isNew) {
        if (handle_ && !isLost) glDeleteTextures(1, &handle_);
        glGenTextures(1, &handle_);
        context_ = GpuContext::number();
        staleStart_ = 0;
        staleEnd_ = height_;
    }
    glBindTexture(GL_TEXTURE_2D, handle_);
    if (isNew) {
        const auto longer = static_cast<unsigned>(std::max(width_, height_));
        glTexStorage2D(GL_TEXTURE_2D, isMipmapped_ ? std::bit_width(longer) : 1, GL_RGBA8, width_, height_);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                        isMipmapped_ ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, staleStart_, width_, staleEnd_ - staleStart_, GL_RGBA,
                    GL_UNSIGNED_BYTE, bitmap.at(0, staleStart_));
    if (isMipmapped_) loadMipmaps(bitmap);
    hasMipmaps_ = isMipmapped_;
    staleStart_ = staleEnd_ = 0;
    source_->release();
    return handle_;
}

std::uint8_t GpuPixels::alphaAt(Point place) {
    const auto pixel = [](double share, int count) {
        return std::clamp(static_cast<int>(share * count), 0, count - 1);
    };
    return source_->load().at(pixel(place.x, width_), pixel(place.y, height_))[3];
}

void Texture::setSmooth() noexcept {
    if (uv_ == Rectangle{0, 0, 1, 1}) pixels_->setMipmapped();
}

std::uint8_t Texture::alphaAt(Point place) const {
    const Rectangle ink = inked();
    const Point at{(place.x * width() - ink.x) / ink.width, (place.y * height() - ink.y) / ink.height};
    return Rectangle{0, 0, 1, 1}.contains(at) ? pixels_->alphaAt(uv(at.x, at.y)) : 0;
}

namespace {
struct KeptBitmap final : PixelSource {
    explicit KeptBitmap(Bitmap kept) : bitmap(std::move(kept)) {}
    const Bitmap& load() override { return bitmap; }
    Bitmap bitmap;
};
} // namespace

Ref<Texture> Texture::fromBitmap(Bitmap bitmap, double scale) {
    const int width = bitmap.width;
    const int height = bitmap.height;
    return fromSource(width, height, make<KeptBitmap>(std::move(bitmap)), scale);
}

Ref<Texture> Texture::fromSource(int width, int height, Ref<PixelSource> source, double scale) {
    auto texture = make<Texture>();
    texture->pixels_ = make<GpuPixels>(width, height, std::move(source));
    texture->region_ = texture->frame_ = {0, 0, width / scale, height / scale};
    texture->uv_ = {0, 0, 1, 1};
    texture->scale_ = scale;
    return texture;
}

const Ref<Texture>& Texture::white() {
    static const Ref<Texture> white = [] {
        Bitmap bitmap(1, 1);
        std::fill(bitmap.pixels.begin(), bitmap.pixels.end(), 255);
        return fromBitmap(std::move(bitmap));
    }();
    return white;
}

Ref<Texture> Texture::part(const Rectangle& region, const Rectangle& frame, bool isTurned) const {
    auto part = make<Texture>();
    part->pixels_ = pixels_;
    part->scale_ = scale_;
    part->isTurned_ = isTurned;
    part->region_ = {0, 0, region.width, region.height};
    part->frame_ = frame.isEmpty() ? part->region_ : frame;
    part->origin_ = {origin_.x + region.x, origin_.y + region.y};
    const double width = pixels_->width() / scale_;
    const double height = pixels_->height() / scale_;
    const double across = isTurned ? region.height : region.width;
    const double down = isTurned ? region.width : region.height;
    part->uv_ = {part->origin_.x / width, part->origin_.y / height, across / width, down / height};
    return part;
}

} // namespace poker
