#pragma once

#include <filesystem>
#include <string_view>

namespace poker {

// A file that comes with the program, by its place in the folder "assets": "sounds/click.wav". The folder
// lies beside the program, or one above (tests).
std::filesystem::path programFile(std::string_view name);

} // namespace poker
