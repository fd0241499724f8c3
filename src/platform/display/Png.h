#pragma once

#include <string>
#include <string_view>

#include "display/Bitmap.h"

namespace poker {

// Throw an Error that names the file.
Bitmap readPng(const std::string& file);
// Also when it has more pixels: a small file can claim a huge picture.
Bitmap fromPng(std::string_view bytes, double mostPixels);
void writePng(const std::string& file, const Bitmap& bitmap);
std::string toPng(const Bitmap& bitmap);

} // namespace poker
