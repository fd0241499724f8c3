#pragma once

#include <filesystem>

namespace poker {

// Where the application keeps its files on this machine. Replace current() to keep them elsewhere.
struct Folders {
    std::filesystem::path storage; // the application's own
    std::filesystem::path desktop; // what the player is meant to find

    static Folders& current();
};

} // namespace poker
