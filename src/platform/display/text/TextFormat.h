#pragma once

#include <cmath>
#include <cstdint>
#include <string>

namespace poker {

enum class TextAlign : std::uint8_t { LEFT, CENTER, RIGHT };

// How a text looks. Controls hold copies: changing one label's format changes no other's.
struct TextFormat {
    std::string font;
    double size = 12;
    std::uint32_t color = 0xFFFFFF;
    TextAlign align = TextAlign::LEFT;
    double leading = 0;       // added to the distance of two lines
    double letterSpacing = 0; // added after each letter
    bool hasKerning = true;

    friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

} // namespace poker
