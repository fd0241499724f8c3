#include <gtest/gtest.h>

#include "connection/providers/PokerUserProvider.h"
#include "support/TestSession.h"
#include "table/records/TourneyContracts.h"

using namespace poker;

namespace {

// A tourney may end while its player is offline, or while his line is dead and nobody knows it yet.
struct MissedNews : testing::Test {
    MissedNews() {
        session.signIn();
        me = Ref(&session.server->world.playerBySocialId("LOCAL_MOBILE", "anna"));
        listen();
    }
    connection::PokerUserProvider& provider() {
        return *session.connection().getProvider<connection::PokerUserProvider>();
    }
    void listen() {
        provider()
            .sngUserFinishTourneyListener()
            .addResultHandler<table::FinishTourneyContract>(
                unowned([this](const auto* finish) { places.push_back(finish->tourneyPosition); }))
            .execute();
    }
    void end(int place) {
        session.server->notify(*me, "PokerUserProvider", 28, Json::object({{"tourneyPosition", place}}));
    }
    void disconnect() {
        session.commands().run<session::ServerDisconnectCommand>(payload(true).withName("isWithoutLogout"));
    }
    void comeBack() {
        session.signIn();
        listen();
        provider().getMissedNotifications().execute();
        session.settle();
    }

    TestSession session;
    Ref<server::Player> me;
    std::vector<int> places;
};

TEST_F(MissedNews, isToldOnceHoweverTheLineEnds) {
    end(1);
    ASSERT_TRUE(session.loop.waitFor([&] { return places.size() == 1; }));
    disconnect(); // before the server could know that he has heard it
    EXPECT_EQ(me->news.size(), 1U);
    comeBack();

    end(2);
    disconnect(); // with it on its way
    comeBack();

    disconnect();
    ASSERT_TRUE(session.loop.waitFor([&] { return !session.server->broker().isRead(me->replyQueue); }));
    end(3);
    comeBack();
    EXPECT_EQ(places, (std::vector{1, 2, 3}));

    for (int questions = 0; questions < 2; ++questions) {
        session.loop.advance(1000);
        provider().getPokerFriendsGlobalIds().execute();
        session.settle();
    }
    EXPECT_TRUE(me->news.empty()) << "he was there";
    EXPECT_EQ(places.size(), 3U);
}

} // namespace
