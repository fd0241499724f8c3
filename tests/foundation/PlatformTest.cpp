/*
 * Checks how the platform flags, the active state of the application and the screen size answer to
 * a simulated runtime and stage. A Platform object puts a runtime in place for its scope, and a
 * TestStage raises the events and sizes that a real window would. SystemUtil keeps its stage
 * outside the tests, so those that set one take it away again. ScreenSetup reports through its
 * changed signal, and the fixture writes each report down as text for comparison.
 */
#include <gmock/gmock.h>

#include "foundation/platform/ScreenSetup.h"
#include "support/Platform.h"
#include "support/TestLoop.h"
#include "support/TestStage.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;

// In the order: desktop OS, application runtime, local player, emulator, desktop, Android, iOS, web page.
std::string flags() {
    std::string text;
    for (const bool flag : {SystemUtil::isDesktopOS(), SystemUtil::isAppRuntime(),
                            SystemUtil::isLocalPlayer(), SystemUtil::isAppEmulator(), SystemUtil::isDesktop(),
                            SystemUtil::isAndroid(), SystemUtil::isIOS(), SystemUtil::webLaunch()})
        text += flag ? '+' : '-';
    return text;
}

// Each row gives a runtime and the eight signs that flags() must return for it. For example
// "-+-++---" for an "AND" version on Windows 10 means no desktop OS and no local player, yet an
// application runtime, an emulator and a desktop.
TEST(SystemUtil, KnowsEveryPlatform) {
    const struct {
        Platform::Runtime runtime;
        const char* flags;
    } cases[] = {
        {Platform::BROWSER, "+---+--+"},
        {{"WIN 32,0", "Windows 10", "StandAlone", false}, "+-+-+---"},
        {Platform::WINDOWS, "+++++---"},
        {{"AND 32,0", "Windows 10", "Desktop", true}, "-+-++---"},
        {{"LNX 32,0", "Linux 6.1", "Desktop", true}, "+++-+---"},
        {Platform::ANDROID, "-+---+--"},
        {Platform::IOS, "-+----+-"},
    };
    for (const auto& [runtime, expected] : cases) {
        // Lives for one turn of the loop only. The check after the loop relies on the machine's
        // own flags being back by then.
        const Platform platform(runtime);
        EXPECT_EQ(flags(), expected) << runtime.version << " on " << runtime.os;
    }
    EXPECT_EQ(flags(), "+++-+---") << "this machine";
}

// The listener is added twice but must be called once per change. The application counts as active
// at first, so the first ACTIVATE is no change; of the two DEACTIVATE events only the first is
// one. After setStage(nullptr) the old stage is no longer heard, which leaves exactly false, true.
TEST(SystemUtil, TellsEachListenerOnceWhenTheApplicationGoesAndComes) {
    const auto stage = make<TestStage>();
    const auto owner = make<TestStage>();
    std::vector<bool> heard;
    SystemUtil::setStage(stage);
    const Callback<bool> listener = bind(owner.get(), [&](bool active) { heard.push_back(active); });
    SystemUtil::addChangeActiveListener(listener);
    SystemUtil::addChangeActiveListener(listener);
    stage->raise(StageEvent::ACTIVATE);
    stage->raise(StageEvent::DEACTIVATE);
    stage->raise(StageEvent::DEACTIVATE);
    EXPECT_FALSE(SystemUtil::isAppActive());
    stage->raise(StageEvent::ACTIVATE);
    SystemUtil::setStage(nullptr);
    stage->raise(StageEvent::DEACTIVATE);
    EXPECT_THAT(heard, ElementsAre(false, true));
}

class ScreenSetupTest : public testing::Test {
protected:
    ~ScreenSetupTest() override { SystemUtil::setStage(nullptr); }

    // Not the SetUp hook of the test library, whose name begins with a capital: each test calls
    // this itself, after it has prepared platform and stage. The listener holds a plain reference
    // to the setup, so it must not be called once the setup is gone.
    Ref<ScreenSetup> setUp() {
        auto setup = make<ScreenSetup>(stage);
        setup->changed.add(unowned([this, &screen = *setup] {
            sizes.push_back(std::to_string(int(screen.width())) + "x" + std::to_string(int(screen.height())));
        }));
        return setup;
    }
    // The clock has to move after the stage has changed, as a new size may be taken up only on a
    // later turn of the loop.
    void resize(double width, double height) {
        stage->resize(width, height);
        test.advance(1);
    }

    TestLoop test;
    Ref<TestStage> stage = make<TestStage>();
    std::vector<std::string> sizes;
};

// The starting size is not reported, a repeated one is reported once, and a portrait window is
// taken as it is.
TEST_F(ScreenSetupTest, FollowsTheWindowOfADesktop) {
    const auto screen = setUp();
    EXPECT_EQ(screen->width(), 1280);
    resize(1000, 500);
    resize(1000, 500);
    resize(500, 1000);
    EXPECT_THAT(sizes, ElementsAre("1000x500", "500x1000"));
    EXPECT_THROW(make<ScreenSetup>(nullptr), ArgumentError);
}

// The portrait sizes are passed over, and so is 1900x1080, which is landscape but short of the
// 1920x1080 that the screen has when turned. Once the full size has been reported, 1000x500
// changes nothing any more.
TEST_F(ScreenSetupTest, TakesOneSettledLandscapeSizeOfAnAndroidPhone) {
    const Platform phone(Platform::ANDROID);
    Capabilities::current().screenResolutionX = 1080;
    Capabilities::current().screenResolutionY = 1920;
    SystemUtil::setStage(stage);
    stage->size = {1080, 1920};
    const auto screen = setUp();
    resize(1080, 1900);
    EXPECT_EQ(stage->aspectRatio, "landscape");

    stage->raise(StageEvent::DEACTIVATE);
    resize(1900, 1080);
    test.advance(100);
    EXPECT_THAT(sizes, ElementsAre());
    // Set directly, without the resize() of the stage: the new size has to be noticed as time
    // passes.
    stage->size = {1920, 1080};
    test.advance(1);
    resize(1000, 500);
    EXPECT_THAT(sizes, ElementsAre("1920x1080"));
    // Brings the application back to the front while SystemUtil still has this stage, because the
    // destructor of the fixture takes it away next.
    stage->raise(StageEvent::ACTIVATE);
}

// The same stage gives a desktop a width of 1280; here the width is 1920 from the start and later
// window sizes are ignored.
TEST_F(ScreenSetupTest, TakesTheWholeScreenOfAniPhone) {
    const Platform phone(Platform::IOS);
    const auto screen = setUp();
    EXPECT_EQ(screen->width(), 1920);
    resize(1000, 500);
    EXPECT_THAT(sizes, ElementsAre());
}

} // namespace
} // namespace poker::foundation
