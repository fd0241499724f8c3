/*
 * Runs the push registration flow from its command to the server call, with a scripted phone in
 * place of a device. The fixture maps the phone and a guest's social service into the injector,
 * while the tests choose the platform and map the manager before they call run(). From there a
 * test plays the phone by raising PushEvent on it and settling the loop, and plays the server
 * through server.answer. The result is read from outcome, from the phone's counters and from what
 * the server was asked.
 */
#include <gtest/gtest.h>

#include "bonus/BonusService.h"
#include "bonus/popups/PopupDailyBonusView.h"
#include "foundation/platform/SystemUtil.h"
#include "inbox/push/InitPushNotificationsCommand.h"
#include "inbox/push/PushNotificationsManager.h"
#include "social/ISocialService.h"
#include "support/Platform.h"
#include "support/TestWindows.h"

namespace poker::inbox {
namespace {

// Counts what it is asked to do but reports nothing back by itself. A registration stays open
// until the test raises REGISTERED or REGISTER_FAILED, which lets a test look at the state in
// between.
struct Phone final : PushDevice {
    void initializeCore() override {}
    void initializeFirebase() override {}
    bool isFirebaseSupported() const override { return isFirebase; }
    bool initializeFirebaseApp() override { return true; }
    void initializePush() override {}
    bool isPushSupported() const override { return true; }
    bool isServiceSupported(const char*) const override { return true; }
    void setUpService(const char*) override {}
    Text authorisationStatus() const override { return status; }
    void requestAuthorisation() override { ++asked; }
    void registerDevice() override { ++registered; }
    bool canOpenDeviceSettings() const override { return true; }
    void openDeviceSettings() override { ++settings; }
    bool canSubscribeToTopics() const override { return false; }
    void subscribeToTopic(const Text&) override {}

    bool isFirebase = true;
    Text status = AUTHORISED;
    int asked = 0;
    int registered = 0;
    int settings = 0;
};

struct PushRegistration : testing::Test, TestWindows {
    struct Guest final : Object, social::ISocialService {
        bool isAuthorized() const override { return true; }
        Text realm() const override { return "GUEST"; }
        Text userIdSocial() const override { return "1"; }
        connection::AuthData authData() const override { return {}; }
    };
    PushRegistration() {
        injector().map<PushDevice>().toValue(phone);
        injector().map<social::ISocialService>().toValue(make<Guest>());
    }
    // Runs the whole flow, as far as it goes by itself.
    void run() {
        // Reset before the command starts, so a result left from an earlier run can't pass for
        // this one. It stays "pending" for as long as the command hasn't completed, which sets
        // waiting apart from failing.
        outcome = "pending";
        commands().run<InitPushNotificationsCommand>()->registerCompleteCallback(
            unowned([this](bool isDone, const Any&) { outcome = isDone ? "done" : "failed"; }));
        loop.settle();
    }

    Ref<Phone> phone = make<Phone>();
    std::string outcome;
};

TEST_F(PushRegistration, tellsTheServerTheTokenOnEachRun) {
    const Platform android(Platform::ANDROID);
    injector().map<IPushNotificationsManager>().toSingleton<FirebasePushNotificationsManager>();
    // Neither this run nor the one with NOT_DETERMINED may reach registerDevice(): the count at
    // the end of the test is 1, and it belongs to the third run.
    phone->isFirebase = false;
    run();
    EXPECT_EQ(outcome, "failed");
    phone->isFirebase = true;
    phone->status = PushDevice::NOT_DETERMINED;
    run();
    EXPECT_EQ(outcome, "failed") << "only an iPhone asks the player";
    phone->status = PushDevice::AUTHORISED;
    run();
    EXPECT_EQ(outcome, "pending");
    phone->raise(PushEvent::REGISTERED, {.value = "the-token"});
    loop.settle();
    EXPECT_EQ(server.asked,
              R"(updateToken {"socialNetType":"GUEST","isMobile":true,"tokenMobile":"the-token",)"
              R"("mobileOS":"ANDROID"})");
    server.answer("{}");
    EXPECT_EQ(outcome, "done");
    // The token came in the run before, so this one goes to the server without a new REGISTERED
    // event. An error in the server's answer fails the command even though the phone did its part.
    run();
    server.answer("{}", "error");
    EXPECT_EQ(outcome, "failed");
    EXPECT_EQ(phone->registered, 1) << "one registration serves the whole run";
    for (const std::string& line : log())
        EXPECT_EQ(line.find("the-token"), std::string::npos) << line;
}

TEST_F(PushRegistration, asksThePlayerOfAnIPhone) {
    const Platform ios(Platform::IOS);
    injector().map<IPushNotificationsManager>().toSingleton<FirebasePushNotificationsManager>();
    phone->status = PushDevice::NOT_DETERMINED;
    run();
    EXPECT_EQ(phone->asked, 1);
    // A refusal on iOS opens the device settings once and leaves the command waiting, neither done
    // nor failed.
    phone->status = PushDevice::DENIED;
    phone->raise(PushEvent::AUTHORISATION_CHANGED);
    EXPECT_EQ(phone->settings, 1);
    EXPECT_EQ(outcome, "pending");
    EXPECT_EQ(server.questions, 0);
    // He thinks better of it later, and the phone doesn't say so.
    phone->status = PushDevice::AUTHORISED;
    // No AUTHORISATION_CHANGED is raised this time, so the new run has to read the status afresh.
    // The settings count of 1 is still the one from the refusal.
    run();
    EXPECT_EQ(phone->registered, 1);
    EXPECT_EQ(phone->settings, 1);
    phone->raise(PushEvent::REGISTERED, {.value = "the-token"});
    loop.settle();
    EXPECT_GT(server.questions, 0);
}

TEST_F(PushRegistration, anIPhoneStartsAsTheSecondDaysBonusCloses) {
    const Platform ios(Platform::IOS);
    injector().map<IPushNotificationsManager>().toSingleton<FirebasePushNotificationsManager>();
    commands().run<bonus::InitBonusesCommand>();
    // The counter goes into the profile before CLOSE is raised, so whoever hears the popup close
    // finds that day's number there.
    const auto closeBonus = [this](int day) {
        player::UserProfileContract visits;
        visits.globalUserId = "me";
        visits.reputation = 0;
        visits.visitsInARowCounter = day;
        user->setProfileModel(visits);
        popups->raise(popup::PopupEvent::CLOSE, typeid(bonus::PopupDailyBonusView));
        loop.settle();
    };
    get<PushNotificationsService>()->start();
    // Starting twice must not double the work: after day 2 there is one registration and one
    // question to the server, not two.
    get<PushNotificationsService>()->start(); // another session
    closeBonus(1);
    EXPECT_EQ(phone->registered, 0);
    closeBonus(2);
    EXPECT_EQ(phone->registered, 1);
    phone->raise(PushEvent::REGISTERED, {.value = "the-token"});
    loop.settle();
    EXPECT_EQ(server.questions, 1);
}

TEST_F(PushRegistration, aRefusedRegistrationIsTriedAnewTheNextTime) {
    const Platform android(Platform::ANDROID);
    injector().map<IPushNotificationsManager>().toSingleton<FirebasePushNotificationsManager>();
    run();
    phone->raise(PushEvent::REGISTER_FAILED, {.value = "17"});
    loop.settle();
    EXPECT_EQ(outcome, "failed");
    // A failure isn't kept as a token would be, so the phone is asked again and the count goes
    // from 1 to 2.
    run();
    EXPECT_EQ(phone->registered, 2);
    // A token of one blank counts as empty. The command still completes as done, but without a
    // call to the server.
    phone->raise(PushEvent::REGISTERED, {.value = " "});
    loop.settle();
    EXPECT_EQ(outcome, "done");
    EXPECT_EQ(server.questions, 0) << "an empty token reaches nobody";
}

} // namespace
} // namespace poker::inbox
