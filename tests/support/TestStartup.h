#pragma once

#include <gtest/gtest.h>

#include "assets/locales/DeviceService.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "market/billing/BillingFactory.h"
#include "market/billing/MockBillingManager.h"
#include "session/sequences/InitApplication.h"
#include "session/sequences/LogoutCommand.h"
#include "session/sequences/StartupFailure.h"
#include "social/SocialModel.h"
#include "support/TestSession.h"

namespace poker {

// The start-up as after a logout: with the test's settings, and without pictures.
struct TestStartup : testing::Test {
    TestStartup() {
        // No time passes here: however busy the machine is, no request runs out of it.
        using Store = market::MockBillingManager;
        for (Store::Step* step :
             {&Store::INIT, &Store::GET_PRODUCTS, &Store::PURCHASE, &Store::RESTORE, &Store::PENDING})
            step->delaySeconds = 0;
        market::BillingFactory::restart();
        session.injector().map<player::ISignedInUser>().toSame<player::UserApplicationModel>();
        count(foundation::ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, panels);
        count(foundation::ApplicationEvent::INIT_APPLICATION_COMPLETE, completions);
        count(foundation::ApplicationEvent::CREATE_LOBBY, lobbies);
        session.bus().listen(
            foundation::ApplicationEvent::INIT_APPLICATION_ERROR,
            unowned([this](const session::StartupFailure& failure) { errors.push_back(failure.error); }));
    }
    ~TestStartup() override { market::BillingFactory::restart(); }

    template <class T>
    void count(const EventName<foundation::ApplicationEvent, T>& name, int& counter) {
        session.bus().listen(name, unowned([&counter] { ++counter; }));
    }
    void start() {
        session.bus().raise(foundation::ApplicationEvent::INIT_APPLICATION, {.afterLogoutInitialize = true});
    }
    // A new player, who gets to the lobby.
    void signIn() {
        start();
        ASSERT_TRUE(waitFor(panels, 1));
        session.get<social::SocialService>()->auth("LOCAL");
        ASSERT_TRUE(waitFor(lobbies, 1));
    }
    bool waitFor(const int& counter, int value) {
        return session.loop.waitFor([&] { return counter >= value; });
    }

    TestSession session;
    int panels = 0, completions = 0, lobbies = 0;
    std::vector<std::string> errors;
};

} // namespace poker
