#pragma once

#include <string>

#include "display/Bitmap.h"

namespace poker {

// Throw an Error that names the file.
Bitmap readPng(const std::string& file);
void writePng(const std::string& file, const Bitmap& bitmap);
std::string toPng(const Bitmap& bitmap);

} // namespace poker
