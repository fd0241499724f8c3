#pragma once

#include "Pictures.h"
#include "display/Geometry.h"

namespace poker {

// Pictures on one sheet.
struct Atlas {
    struct Part {
        std::string name;
        int x;
        int y;
        int width;
        int height;
        Rectangle opaque; // the largest one in it through which nothing shines
    };
    Bitmap sheet;
    std::vector<Part> parts;

    // As XML.
    std::string describe(const std::string& name) const;
};

Atlas makeAtlas(const std::vector<Picture>& pictures, int scale);

} // namespace poker
