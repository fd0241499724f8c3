/*
 * Hands over a whole file as one string, byte for byte; a file that can't be opened throws an
 * Error.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <sstream>

#include "kernel/Error.h"

namespace poker {

inline std::string readAll(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Error(file.string() + " can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

} // namespace poker
