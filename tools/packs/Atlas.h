#pragma once

#include "Pictures.h"

namespace poker {

// Pictures on one sheet, and the XML that tells where each lies.
struct Atlas {
    Bitmap sheet;
    std::string description;
};

Atlas makeAtlas(const std::string& name, const std::vector<Picture>& pictures, int scale);

} // namespace poker
