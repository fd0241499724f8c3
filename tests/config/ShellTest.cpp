/*
 * Tries out the debug console and the application's root view on a test stage, by typing, tapping
 * and raising the events a device would raise.
 */
#include <gtest/gtest.h>

#include "config/view/ApplicationRoot.h"
#include "config/view/DebugConsole.h"
#include "support/Platform.h"
#include "support/TestScreen.h"
#include "support/TestStage.h"

using namespace poker;
using namespace poker::config;

namespace {

TEST(DebugConsole, runsWhatIsTypedAndNamesWhatItKnows) {
    TestScreen screen;
    const auto console = make<DebugConsole>();
    std::string heard = "nothing";
    console->addSlashCommand("isVIP", "/isVIP true|false",
                             Callback<const std::string&>([&](const std::string& value) { heard = value; }));
    console->toggle(*screen.stage);
    screen.frame();
    // The extra spaces around the value are removed, so the command hears exactly "false".
    screen.type("/isVIP  false ");
    screen.press(Key::ENTER);
    EXPECT_EQ(heard, "false");
    // "/is VIP" fits no command that was added. The reply is the usage text of the known one, and
    // its callback isn't run.
    EXPECT_EQ(console->run("/is VIP"), "/isVIP true|false");
    // The tap closes the console without going through toggle. The next toggle must notice that
    // and open it, not close it once more.
    screen.tapAt({300, 380});
    EXPECT_FALSE(console->stage());
    console->toggle(*screen.stage);
    EXPECT_TRUE(console->stage());
}

// A phone with a notch, whose keyboard comes and goes.
TEST(ApplicationRoot, leavesRoomForANotchAndDoesNotTurnUnderTheKeyboard) {
    const Platform phone(Platform::IOS);
    Capabilities::current().screenResolutionX = 2436;
    Capabilities::current().screenResolutionY = 1125;
    const auto native = make<TestStage>();
    // The native stage gets the notched phone's size before the root is added, and the side indent
    // of 16 is read after that.
    native->fullScreen = {2436, 1125};
    TestLoop loop;
    const auto stage = make<GpuStage>(832, 384);
    stage->native = native;
    stage->addChild(make<ApplicationRoot>());
    EXPECT_EQ(ApplicationRoot::sideIndent(), 16);
    // Turning is switched off while the keyboard is up and has to come back with its end, or the
    // screen would stay locked.
    native->raise(StageEvent::SOFT_KEYBOARD_ACTIVATE);
    EXPECT_FALSE(native->isTurning);
    native->raise(StageEvent::SOFT_KEYBOARD_DEACTIVATE);
    EXPECT_TRUE(native->isTurning);
}

} // namespace
