#pragma once

#include <stdlib.h>

#include "kernel/Error.h"
#include "runtime/Folders.h"

namespace poker {

// Always a new one: a test that was broken off may have left its own, with a signed-in player.
inline std::filesystem::path newFolder() {
    std::string name = std::filesystem::temp_directory_path() / "poker-test-XXXXXX";
    if (!mkdtemp(name.data())) throw Error("There can't be a folder " + name);
    return name;
}

// The application's folders, empty and away from the user's own, for as long as it lives.
class TestFolders {
public:
    TestFolders() : TestFolders(newFolder()) {}
    // Also one that another run has left.
    explicit TestFolders(std::filesystem::path folder) : root(std::move(folder)) {
        Folders::current() = {.storage = root / "storage", .desktop = root / "desktop"};
    }
    ~TestFolders() {
        std::error_code ignored;
        std::filesystem::remove_all(root, ignored);
        Folders::current() = before_;
    }
    TestFolders(const TestFolders&) = delete;
    TestFolders& operator=(const TestFolders&) = delete;

    std::filesystem::path root;

private:
    Folders before_ = Folders::current();
};

} // namespace poker
