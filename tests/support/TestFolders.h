#pragma once

#include <unistd.h>

#include "runtime/Folders.h"

namespace poker {

// The application's folders, empty and away from the user's own, for as long as it lives.
class TestFolders {
public:
    TestFolders() : TestFolders(unusedFolder()) {}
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
    static std::filesystem::path unusedFolder() {
        static int count = 0;
        return std::filesystem::temp_directory_path() /
               ("poker-test-" + std::to_string(getpid()) + "-" + std::to_string(++count));
    }

    Folders before_ = Folders::current();
};

} // namespace poker
