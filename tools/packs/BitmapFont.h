#pragma once

#include <filesystem>

#include "display/Bitmap.h"

namespace poker {

// Letters drawn beforehand: these can carry more than their outlines.
struct BitmapFontRecipe {
    const char* name;
    const char* face; // a file
    double size;      // in stage units
    bool hasShadow;
};
constexpr BitmapFontRecipe BITMAP_FONTS[] = {
    {"semibold_letters", "OpenSans-Semibold.ttf", 12, false},
    {"bold_condensed_shadow", "OpenSans-CondBold.ttf", 16, true},
};

struct BitmapFont {
    Bitmap sheet;
    std::string description; // XML
};

// Latin with Turkish, Cyrillic, and what stands between them.
BitmapFont makeBitmapFont(const BitmapFontRecipe& recipe, const std::filesystem::path& faces, int scale);

} // namespace poker
