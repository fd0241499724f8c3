#include <gmock/gmock.h>
#include <sys/stat.h>

#include "kernel/Error.h"
#include "runtime/Files.h"
#include "runtime/ItemStore.h"
#include "support/TestFolders.h"

namespace poker {
namespace {

std::string read(const std::filesystem::path& file) {
    return readFile(file).value_or("no such file");
}

TEST(EncryptedStore, KeepsItemsThatOnlyTheirOwnerCanRead) {
    const TestFolders folders;
    EncryptedStore store;
    EXPECT_EQ(store.getItem("ZOPAuthData_/../x"), std::nullopt);
    store.setItem("ZOPAuthData_/../x", "first");
    store.setItem("ZOPAuthData_/../x", "the player's token");
    store.setItem("empty", "");
    EXPECT_EQ(EncryptedStore().getItem("ZOPAuthData_/../x"), "the player's token");
    EXPECT_EQ(store.getItem("empty"), "");

    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folders.root)) {
        if (!entry.is_regular_file()) continue;
        ++files;
        struct stat status {};
        stat(entry.path().c_str(), &status);
        EXPECT_EQ(status.st_mode & 0777, 0600) << entry.path();
        EXPECT_EQ(read(entry.path()).find("token"), std::string::npos) << entry.path();
    }
    EXPECT_EQ(files, 3) << "two items and the key, and nothing left over";

    store.removeItem("empty");
    store.removeItem("empty");
    EXPECT_EQ(store.getItem("empty"), std::nullopt);
}

TEST(EncryptedStore, RefusesWhatWasChangedOnTheDisk) {
    const TestFolders folders;
    EncryptedStore store;
    store.setItem("chips", "10");
    store.setItem("coins", "9999");
    const auto folder = folders.root / "storage/store";
    const std::string coins = read(folder / "coins");
    for (const std::string& bytes : {coins, read(folder / "chips").substr(1), std::string("short")}) {
        writeFile(folder / "chips", bytes, Readable::BY_OWNER);
        EXPECT_THROW(store.getItem("chips"), Error);
    }
    // Without its key the store is lost, but not broken.
    writeFile(folders.root / "storage/store.key", "", Readable::BY_OWNER);
    EXPECT_THROW(store.getItem("coins"), Error);
    store.setItem("coins", "1");
    EXPECT_EQ(store.getItem("coins"), "1");
}

TEST(FileWriter, LeavesTheOldFileWholeUntilTheNewOneIs) {
    const TestFolders folders;
    const auto file = folders.root / "new/folder/log.txt";
    writeFile(file, "old", Readable::BY_ALL);
    {
        FileWriter writer(file);
        writer.write("half of the ne");
        EXPECT_EQ(read(file), "old");
    }
    EXPECT_EQ(read(file), "old");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);
}

} // namespace
} // namespace poker
