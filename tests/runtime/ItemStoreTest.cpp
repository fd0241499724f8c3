#include <gmock/gmock.h>
#include <sys/stat.h>

#include "kernel/Error.h"
#include "runtime/Files.h"
#include "runtime/ItemStore.h"
#include "support/FullDisk.h"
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
        struct stat status{};
        stat(entry.path().c_str(), &status);
        EXPECT_EQ(status.st_mode & 0777, 0600) << entry.path();
        EXPECT_EQ(read(entry.path()).find("token"), std::string::npos) << entry.path();
    }
    EXPECT_EQ(files, 6) << "two items and the key, twice each, and nothing left over";

    store.removeItem("empty");
    store.removeItem("empty");
    EXPECT_EQ(store.getItem("empty"), std::nullopt);
}

TEST(EncryptedStore, MendsWhatWasDamagedAndRefusesWhatCantBeMended) {
    const TestFolders folders;
    EncryptedStore store;
    store.setItem("chips", "10");
    store.setItem("coins", "9999");
    const auto folder = folders.root / "storage";
    const auto damage = [&](const std::string& file, const std::string& bytes) {
        writeFile(folder / file, bytes, Readable::BY_OWNER);
    };
    const std::string coins = read(folder / "store/coins");
    // One after the other: each time, the copy that was left has mended the other.
    for (const std::string file :
         {"store.key", "copy/store.key", "store/chips", "copy/store/chips", "store.key", "store/chips"}) {
        const std::string whole = read(folder / file);
        for (const std::string& bytes : {std::string(), std::string(whole.size(), 'x'), whole + "x", coins}) {
            damage(file, bytes);
            EXPECT_EQ(store.getItem("chips"), "10") << file;
            EXPECT_EQ(read(folder / file), whole) << file;
        }
        removeFile(folder / file);
        EXPECT_EQ(store.getItem("chips"), "10") << file;
    }
    {
        const FullDisk disk;
        EXPECT_THROW(store.setItem("chips", "11"), Error);
    }
    EXPECT_EQ(store.getItem("chips"), "10");
    store.removeItem("chips");
    EXPECT_EQ(store.getItem("chips"), std::nullopt);

    damage("store/chips", coins);
    damage("copy/store/chips", coins);
    EXPECT_THROW(store.getItem("chips"), Error);
    // Without its key the store is lost, but not broken.
    damage("store.key", "");
    damage("copy/store.key", "");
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
