#include <gtest/gtest.h>

#include "connection/providers/PokerUserProvider.h"
#include "support/TestSession.h"
#include "table/records/TourneyContracts.h"

using namespace poker;

namespace {

// A tourney may end while its player is offline.
TEST(MissedNews, waitsForThePlayer) {
    TestSession session;
    session.signIn();
    server::GameServer& server = *session.server;
    server::Player& me = server.world.playerBySocialId("LOCAL_MOBILE", "anna");
    EXPECT_FALSE(server.broker().isRead("client.of.nobody"));
    EXPECT_TRUE(server.broker().isRead(me.replyQueue));
    server.notify(me, "PokerUserProvider", 28, Json::object());
    EXPECT_TRUE(me.missed.empty());

    session.commands().run<session::ServerDisconnectCommand>(payload(true).withName("isWithoutLogout"));
    ASSERT_TRUE(session.loop.waitFor([&] { return !server.broker().isRead(me.replyQueue); }));
    server.notify(me, "PokerUserProvider", 28, Json::object({{"tourneyPosition", 2}}));
    ASSERT_EQ(me.missed.size(), 1U);

    session.signIn();
    int place = 0;
    const auto provider = session.connection().getProvider<connection::PokerUserProvider>();
    provider->sngUserFinishTourneyListener()
        .addResultHandler<table::FinishTourneyContract>(
            unowned([&](const table::FinishTourneyContract* finish) { place = finish->tourneyPosition; }))
        .execute();
    provider->getMissedNotifications().execute();
    EXPECT_TRUE(session.loop.waitFor([&] { return place == 2; }));
    EXPECT_TRUE(me.missed.empty());
}

} // namespace
