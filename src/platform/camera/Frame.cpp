#include "camera/Frame.h"

#include <algorithm>

namespace poker {

Frame::Frame(int w, int h) : width(w), height(h), planes(size() * 3 / 2) {}

// By BT.601, as cameras have it: brightness goes from 16 to 235.
Bitmap toBitmap(const Frame& frame) {
    Bitmap bitmap(frame.width, frame.height);
    const int half = frame.width / 2;
    const auto clamp = [](int value) { return static_cast<std::uint8_t>(std::clamp(value >> 8, 0, 255)); };
    for (int y = 0; y < frame.height; ++y) {
        const std::uint8_t* light = frame.brightness() + y * frame.width;
        const std::uint8_t* blue = frame.blue() + y / 2 * half;
        const std::uint8_t* red = frame.red() + y / 2 * half;
        std::uint8_t* pixel = bitmap.at(0, y);
        for (int x = 0; x < frame.width; ++x, pixel += 4) {
            const int base = 298 * (light[x] - 16) + 128;
            const int u = blue[x / 2] - 128;
            const int v = red[x / 2] - 128;
            pixel[0] = clamp(base + 409 * v);
            pixel[1] = clamp(base - 100 * u - 208 * v);
            pixel[2] = clamp(base + 516 * u);
            pixel[3] = 255;
        }
    }
    return bitmap;
}

} // namespace poker
