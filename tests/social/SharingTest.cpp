#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "display/Png.h"
#include "runtime/Files.h"
#include "social/ISharingManager.h"
#include "support/TestPlayer.h"

namespace poker::social {
namespace {

// A program in the place of the desktop's dialog.
struct Sharing : testing::Test, TestPlayer {
    Sharing() {
        const char* path = std::getenv("PATH");
        path_ = path ? path : "";
        folder = Folders::current().storage / "bin";
        makeFolder(folder);
        setenv("PATH", (folder.string() + ":/usr/bin:/bin").c_str(), 1);
        notices->addNotification<NotificationShareImage>(Bitmap(3, 2));
        picture = notices->notifications().front().as<NotificationShareImage>();
    }
    ~Sharing() override { setenv("PATH", path_.c_str(), 1); }

    void answer(const std::string& script) {
        writeFile(folder / "zenity", "#!/bin/sh\n" + script + "\n", Readable::BY_ALL);
        std::filesystem::permissions(folder / "zenity", std::filesystem::perms::owner_all);
    }
    void share() {
        picture->setShareButtonEnabled(false);
        get<ISharingManager>()->share(picture);
    }

    std::string path_;
    std::filesystem::path folder;
    Ref<notifications::NotificationService> notices = get<notifications::NotificationService>();
    Ref<NotificationShareImage> picture;
};

TEST_F(Sharing, APictureIsSavedWhereThePlayerSays) {
    answer("exit 1"); // he has thought better of it
    share();
    ASSERT_TRUE(loop.waitFor([&] { return picture->isShareButtonEnabled(); }));
    std::filesystem::create_symlink("/dev/null/x", folder / "blocked");
    answer("echo " + (folder / "blocked" / "x.png").string());
    share();
    ASSERT_TRUE(loop.waitFor([&] { return picture->isShareButtonEnabled(); }));
    EXPECT_EQ(notices->notifications().size(), 1u);

    const std::string file = (folder / "with a blank.png").string();
    answer("echo \"$4\" > '" + (folder / "asked").string() + "'; echo '" + file + "'");
    share();
    ASSERT_TRUE(loop.waitFor([&] { return notices->notifications().empty(); }));
    EXPECT_EQ(readPng(file).width, 3);
    EXPECT_NE(readFile(folder / "asked")->find("ZOPoker_"), std::string::npos);
    EXPECT_TRUE(prompts->shown.empty());
}

TEST_F(Sharing, APictureThatCannotBePackedMayBeSharedAgain) {
    picture->picture = {};
    share();
    EXPECT_TRUE(loop.waitFor([&] { return picture->isShareButtonEnabled(); }));
    EXPECT_TRUE(loop.uncaught.empty());
}

TEST_F(Sharing, ADesktopThatCannotAskTellsWhereThePictureIs) {
    foundation::LocaleUtil::getInstance()->setStringByTag("prompt.pictureSaved", "{0}");
    setenv("PATH", folder.c_str(), 1);
    share();
    ASSERT_TRUE(loop.waitFor([&] { return notices->notifications().empty(); }));
    ASSERT_EQ(prompts->shown.size(), 1u);
    EXPECT_EQ(readPng(prompts->shown.front()).width, 3);
}

} // namespace
} // namespace poker::social
