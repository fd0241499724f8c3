#include "display/Png.h"

#include <png.h>

#include <fstream>

#include "kernel/Error.h"

namespace poker {

namespace {

// PNG keeps colours as they are, a bitmap multiplied by alpha.
void multiply(Bitmap& bitmap) {
    for (std::size_t i = 0; i < bitmap.pixels.size(); i += 4) {
        std::uint8_t* p = &bitmap.pixels[i];
        for (int c = 0; c < 3; ++c)
            p[c] = static_cast<std::uint8_t>((p[c] * p[3] + 127) / 255);
    }
}
void divide(Bitmap& bitmap) {
    for (std::size_t i = 0; i < bitmap.pixels.size(); i += 4) {
        std::uint8_t* p = &bitmap.pixels[i];
        if (p[3] == 0) continue;
        for (int c = 0; c < 3; ++c)
            p[c] = static_cast<std::uint8_t>(std::min(255, (p[c] * 255 + p[3] / 2) / p[3]));
    }
}

} // namespace

Bitmap readPng(const std::string& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, file.c_str())) {
        throw Error("The picture " + file + " can't be read: " + image.message);
    }
    image.format = PNG_FORMAT_RGBA;
    Bitmap bitmap(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), 0, nullptr)) {
        throw Error("The picture " + file + " can't be read: " + image.message);
    }
    multiply(bitmap);
    return bitmap;
}

std::string toPng(const Bitmap& bitmap) {
    Bitmap plain = bitmap;
    divide(plain);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(bitmap.width);
    image.height = static_cast<png_uint_32>(bitmap.height);
    image.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = 0;
    std::string bytes;
    if (png_image_write_to_memory(&image, nullptr, &size, 0, plain.pixels.data(), 0, nullptr)) {
        bytes.resize(size);
        if (png_image_write_to_memory(&image, bytes.data(), &size, 0, plain.pixels.data(), 0, nullptr))
            return bytes;
    }
    throw Error(std::string("A picture can't be written: ") + image.message);
}

void writePng(const std::string& file, const Bitmap& bitmap) {
    std::ofstream out(file, std::ios::binary);
    out << toPng(bitmap);
    if (!out.flush()) throw Error("The picture " + file + " can't be written");
}

} // namespace poker
