#include <gtest/gtest.h>

#include "assets/locales/DeviceService.h"
#include "config/startup/InitApplication.h"
#include "config/startup/StartupFailure.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "social/LogoutCommand.h"
#include "social/SocialModel.h"
#include "support/TestSession.h"

using namespace poker;
using namespace poker::config;
using foundation::ApplicationEvent;
using foundation::SocialEvent;

namespace {

// The start-up as after a logout: with the test's settings, and without pictures.
struct Startup : testing::Test {
    Startup() {
        Injector& to = session.injector();
        to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
        to.map<foundation::LocaleLogManager>().toValue(foundation::LocaleLogManager::getInstance());
        to.map<foundation::IErrorTracker>().toValue(foundation::ErrorTrackerFactory::getManager());
        to.map<foundation::SettingsManager>().toSingleton();
        to.map<assets::DeviceService>().toSingleton();
        to.map<social::SocialModel>().toSingleton();
        session.events().map(ApplicationEvent::INIT_APPLICATION).toCommand<InitApplicationWrapperCommand>();
        session.events().map(SocialEvent::ON_USER_LOGOUT).toCommand<social::LogoutCommand>();
        count(ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, panels);
        count(ApplicationEvent::INIT_APPLICATION_COMPLETE, completions);
        count(ApplicationEvent::CREATE_LOBBY, lobbies);
        session.bus().listen(ApplicationEvent::INIT_APPLICATION_ERROR,
                             Callback<ApplicationEvent&>([this](ApplicationEvent& event) {
                                 errors.push_back(event.data.get<StartupFailure>().error);
                             }));
    }
    void count(const EventName<ApplicationEvent>& name, int& counter) {
        session.bus().listen(name, Callback<ApplicationEvent&>([&counter] { ++counter; }));
    }
    void start() {
        session.bus().raise(ApplicationEvent::INIT_APPLICATION,
                            Json::object({{"afterLogoutInitialize", true}}));
    }
    bool waitFor(const int& counter, int value) {
        return session.loop.waitFor([&] { return counter >= value; });
    }

    TestSession session;
    int panels = 0, completions = 0, lobbies = 0;
    std::vector<std::string> errors;
};

TEST_F(Startup, leadsThroughAFailureToTheLobbyAndBackAfterALogout) {
    start();
    ASSERT_TRUE(waitFor(panels, 1));
    start(); // the newer start takes the place of the one that waits
    ASSERT_TRUE(waitFor(panels, 2));
    const auto social = session.get<social::SocialService>();
    session.server->play({.method = "register", .times = 3, .isFailed = true});
    social->auth("LOCAL");
    ASSERT_TRUE(session.loop.waitFor([&] { return !errors.empty(); }));
    EXPECT_EQ(errors, std::vector<std::string>{"auth"});

    session.bus().raise(ApplicationEvent::INIT_APPLICATION_TRY_AGAIN);
    ASSERT_TRUE(waitFor(completions, 1));
    EXPECT_EQ(panels, 2) << "the sign-in was kept";
    EXPECT_EQ(lobbies, 1);
    EXPECT_EQ(session.get<user::UserApplicationModel>()->nickName(), "anna");

    session.bus().raise(SocialEvent::ON_USER_LOGOUT);
    ASSERT_TRUE(waitFor(panels, 3));
    EXPECT_FALSE(social->isAuthorized());
    EXPECT_FALSE(session.connection().isConnected());
    EXPECT_TRUE(session.get<user::UserApplicationModel>()->nickName().isNone());
    social->auth("LOCAL");
    EXPECT_TRUE(waitFor(lobbies, 2));
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(Startup, doesNotTakeAnAccountBackThatPlaysElsewhere) {
    session.server->play({.method = "getMyUserInfo", .isHeld = true});
    start();
    ASSERT_TRUE(waitFor(panels, 1));
    session.get<social::SocialService>()->auth("LOCAL");
    ASSERT_TRUE(session.loop.waitFor([&] { return session.server->requests["getMyUserInfo"] > 0; }));
    session.bus().raise(foundation::ServerEvent::DESTROY_SESSION);
    session.server->release();
    session.loop.waitFor([rounds = 0]() mutable { return ++rounds > 20; });
    EXPECT_EQ(completions, 0);
    EXPECT_TRUE(errors.empty());
}

} // namespace
