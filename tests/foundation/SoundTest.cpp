/*
 * Checks when sounds, music and vibration are let through, depending on the settings, the mute of
 * the whole service and other music on the device. The tests run the two init commands, which
 * connect the services to the settings, and then look at the sound groups and the traced lines.
 * SoundService and VibrationManager are reached through getInstance(), so their state is shared
 * beyond one test. Audio goes to SDL's dummy driver, which has to be chosen before the first sound
 * group exists.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "foundation/events/SettingEvent.h"
#include "foundation/sound/InitSoundServiceCommand.h"
#include "foundation/sound/InitVibrationManagerCommand.h"
#include "foundation/sound/Vibes.h"
#include "kernel/Trace.h"
#include "runtime/SoundGroup.h"
#include "support/Platform.h"
#include "support/TestContext.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;

// Always connected; isBusy stands for music that another application is playing.
struct Device final : Object, IDeviceStatusManager {
    bool isNetworkConnected() const override { return true; }
    void subscribeOnNetworkState() override {}
    void unSubscribeOnNetworkState() override {}
    bool isMusicActive() const override { return isBusy; }
    bool isBusy = false;
};

class SoundTest : public testing::Test {
protected:
    SoundTest() {
        test.injector().map<SettingsManager>().toSingleton();
        test.injector().map<IDeviceStatusManager>().toValue(device);
        // Mapped as a singleton, so the commands created by the injector work with this same
        // object and see the changes a test makes.
        settings = test.injector().get<SettingsManager>();
        traced().add(bind(device.get(), [this](std::string_view line) { lines.emplace_back(line); }));
    }
    // The service outlives the fixture, and what is still playing would be counted by the next
    // test.
    ~SoundTest() override { sounds->stopAll(); }

    template <class C>
    void run() {
        test.injector().create<C>()->run();
    }
    // What can be heard: sounds, music.
    std::string heard() const {
        return std::string(effects->isMuted() ? "-" : "sounds") + (music->isMuted() ? " -" : " music");
    }

    // Has to stay above the sound members: they are initialized in the order of declaration.
    const int driver = setenv("SDL_AUDIODRIVER", "dummy", 1); // before the first group
    TestContext test;
    Ref<Device> device = make<Device>();
    Ref<SettingsManager> settings;
    Ref<SoundService> sounds = SoundService::getInstance();
    Ref<SoundGroup> effects = SoundGroup::named("sound");
    Ref<SoundGroup> music = SoundGroup::named("music");
    std::vector<std::string> lines;
};

// Two conditions must both hold for a group to be heard: its setting is on and the service is not
// muted. Music is off by default, so lifting the mute first gives "sounds -".
TEST_F(SoundTest, IsHeardAsTheSettingsSayAndNeverInTheBackground) {
    sounds->setMute(true);
    run<InitSoundServiceCommand>();
    EXPECT_THAT(lines, ElementsAre()) << "every sound is there";
    sounds->playMusic();
    EXPECT_EQ(heard(), "- -");
    sounds->setMute(false);
    EXPECT_EQ(heard(), "sounds -");
    settings->setSetting(SettingName::MUSIC_ON, true);
    EXPECT_EQ(heard(), "sounds music");
    // The music was started while it was muted; it has been playing since then and is not started
    // a second time.
    EXPECT_EQ(music->playing(SoundName::MUSIC), 1);

    settings->setSetting(SettingName::SOUND_ON, false);
    sounds->setMute(true);
    // A change of settings while the service is muted must not make the music heard.
    test.bus().raise(SettingEvent::ON_MUSIC_ON_SETTING_CHANGE, {});
    EXPECT_EQ(heard(), "- -");
    sounds->setMute(false);
    EXPECT_EQ(heard(), "- music");
}

TEST_F(SoundTest, GivesWayToOtherMusicOnTheDevice) {
    // Must be set before the command runs, which looks at the device. It also switches the sound
    // setting itself off, not just the groups.
    device->isBusy = true;
    run<InitSoundServiceCommand>();
    EXPECT_EQ(heard(), "- -");
    EXPECT_FALSE(settings->getSettingValue(SettingName::SOUND_ON));
}

// Three rounds leave three copies of WHEEL_SPIN, which may overlap, but one each of WIN and
// NOTIFICATION. Stopping a sound ends all its copies.
TEST_F(SoundTest, CopiesJoinStartAgainOrWaitAsTheCallerSays) {
    run<InitSoundServiceCommand>();
    for (int i = 0; i < 3; ++i) {
        sounds->playSound(SoundName::WHEEL_SPIN, -1, true);
        sounds->playSound(SoundName::WIN, -1);
        sounds->playSound(SoundName::NOTIFICATION, -1, false, false);
        std::this_thread::sleep_for(std::chrono::milliseconds(30)); // at once, copies would only be louder
    }
    EXPECT_EQ(effects->playing(SoundName::WHEEL_SPIN), 3);
    EXPECT_EQ(effects->playing(SoundName::WIN), 1);
    EXPECT_EQ(effects->playing(SoundName::NOTIFICATION), 1);
    sounds->stopSound(SoundName::WHEEL_SPIN);
    EXPECT_EQ(effects->playing(SoundName::WHEEL_SPIN), 0);
}

// The first click is heard but does not vibrate, as the application is not yet active. The second
// adds the one traced line, and with the setting off the third adds none.
TEST_F(SoundTest, AClickVibratesInFrontAndWhenTheSettingIsOn) {
    run<InitSoundServiceCommand>();
    run<InitVibrationManagerCommand>();
    const Ref<VibrationManager>& vibration = VibrationManager::getInstance();
    sounds->vibroClick();
    EXPECT_EQ(effects->playing(SoundName::CLICK), 1);
    vibration->setActiveApplication(true);
    sounds->vibroClick();
    EXPECT_THAT(lines, ElementsAre("Vibrate 50 ms"));
    settings->setSetting(SettingName::VIBRATION_ON, false);
    sounds->vibroClick();
    EXPECT_EQ(lines.size(), 1);
}

TEST_F(SoundTest, APhoneVibratesItself) {
    struct Vibrator final : Object, IVibrator {
        void vibrate(float duration) override { total += duration; }
        float total = 0;
    };
    const Platform phone(Platform::IOS);
    const auto vibrator = make<Vibrator>();
    // Held globally, so it is taken away again before the test ends. The local reference keeps the
    // total readable after that.
    MobileVibe::setVibrator(vibrator);
    const auto vibration = make<VibrationManager>();
    vibration->initialize(settings);
    vibration->setActiveApplication(true);
    vibration->vibrate(VibrationSignal::TURN);
    MobileVibe::setVibrator(nullptr);
    // Durations are summed, so this checks the whole time of the signal however many calls it is
    // split into.
    EXPECT_EQ(vibrator->total, 250);
}

} // namespace
} // namespace poker::foundation
