#include <gtest/gtest.h>

#include "connection/providers/PokerUserProvider.h"
#include "foundation/text/Md5.h"
#include "session/sequences/ServerReconnectCommand.h"
#include "support/FakeAndroid.h"
#include "support/Platform.h"
#include "support/TestSession.h"

using namespace poker;
using namespace poker::connection;
using namespace poker::session;
using connection::ServerEvent;
using foundation::ApplicationEvent;

namespace {

TEST(Session, aNewPlayerSignsInAndComesBackAfterTheBrokerWasGone) {
    TestSession session;
    session.signIn();
    const auto social = session.get<social::SocialService>();
    social->auth("LOCAL");
    social->getMyUserModel();
    EXPECT_FALSE(session.account->id.empty());
    EXPECT_EQ(session.server->requests["createUser"], 1);

    // A request under way when the broker dies ends once, as do those made before it is back.
    int answers = 0, failures = 0;
    session.server->play({.method = "getMobileVersion", .isDropped = true});
    const auto ask = [&] {
        session.connection()
            .getProvider<PokerUserProvider>()
            ->getMobileVersion()
            .addResultHandler<Json>(unowned([&] { ++answers; }))
            .addErrorHandler(unowned([&](const OperationError& error) {
                EXPECT_EQ(error.errorID(), OperationError::NOT_CONNECTED);
                ++failures;
            }))
            .execute();
    };
    ask();
    session.loop.waitFor([&] { return session.server->requests["getMobileVersion"] == 1; });

    bool isBack = false;
    std::vector<std::string> overlays;
    ServerReconnectCommand::mapLosses(session.events());
    session.bus().listen(ApplicationEvent::RECONNECT_COMPLETE, unowned([&] { isBack = true; }));
    session.bus().listen(
        ApplicationEvent::SHOW_NETWORK_ERROR_VIEW,
        unowned([&](const foundation::NetworkTrouble& trouble) { overlays.push_back(trouble.localeTag); }));
    session.network->isConnected = false;
    RealBroker::instance().stop();
    ASSERT_TRUE(session.loop.waitFor([&] { return failures == 1; })); // the keep-alive has noticed too
    ask();
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(overlays, std::vector<std::string>{"popups.error_view.waiting_connection"});

    // The network is back before the server is, which refuses for some seconds.
    session.network->change(true);
    const auto passTime = [&](double milliseconds) {
        for (double passed = 0; passed < milliseconds; passed += 100) {
            session.advance(100);
            session.settle();
        }
    };
    passTime(8000);
    RealBroker::instance().start();
    for (int i = 0; i < 300 && !isBack; ++i)
        passTime(100);
    ASSERT_TRUE(isBack);
    EXPECT_EQ(overlays.back(), "popups.error_view.connection");
    EXPECT_EQ(session.get<player::UserApplicationModel>()->nickName(), "Anna"); // loaded anew
    ask();
    EXPECT_TRUE(session.loop.waitFor([&] { return answers == 1; }));
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(session.server->requests["logout"], 0);
}

// Older versions knew the phone by its serial number, which many phones don't tell.
TEST(Session, anAndroidGuestHasAnAccountOfHisOwnAndKeepsThatOfAnOlderVersion) {
    const Platform phone(Platform::ANDROID);
    const auto device = make<FakeAndroid>();
    foundation::AndroidExtension::setDevice(device);
    TestSession session;
    session.account->network = "GUEST";
    const auto signIn = [&](const char* id, const Json& serialNumber = {}) {
        session.account->socialId = id;
        device->answers["getSerialNumber"] = serialNumber;
        session.signIn();
        session.commands().run<ServerDisconnectCommand>();
        return session.account->id;
    };
    const Text anna = signIn("anna"), bob = signIn("bob");
    EXPECT_NE(anna, bob);
    EXPECT_EQ(signIn("anna"), anna);

    session.server->world.playerBySocialId("GUEST", foundation::md5("1234")).globalUserId = "carl";
    EXPECT_EQ(signIn("carl's phone", "1234"), "carl");
    EXPECT_EQ(signIn("carl's phone"), "carl") << "it has stopped telling its serial number";
    EXPECT_NE(signIn("another phone", "1234"), "carl") << "they all have the same";
    foundation::AndroidExtension::setDevice({});
}

} // namespace
