#include <gtest/gtest.h>

#include "connection/providers/GameProvider.h"
#include "support/TestSession.h"

using namespace poker;
using namespace poker::connection;

namespace {

class TableSession : public TestSession {
public:
    TableSession() {
        signIn();
        provider = connection().getProvider<GameProvider>();
    }
    // The server's answer, or its error.
    Json ask(RequestBuilder request) {
        Json result;
        request
            .addResultHandler<Json>(
                unowned([&](const Json* answer) { result = answer ? *answer : Json::object(); }))
            .addErrorHandler(unowned([&](const OperationError& error) { result = error.message(); }))
            .execute();
        if (!loop.waitFor([&] { return !result.isNone(); })) throw Error("no answer");
        return result;
    }
    server::Player& me() { return *server->world.playerByGlobalId(account->id); }

    Ref<GameProvider> provider;
};

TEST(TableSession, aPlayerFindsATablePlaysAndTakesTheChipsHome) {
    TableSession session;
    GameProvider& provider = *session.provider;
    const double chips = session.me().chips();

    const Json found = session.ask(provider.takeActiveTablePlayer("HOLDEM", "REGULAR", -1, false, false,
                                                                  false, false, false, chips, true));
    const int table = static_cast<int>(found["table"]["id"].number());
    ASSERT_GT(table, 0) << toJson(found);
    const auto me = [&] { return session.ask(provider.getPlayerByGuid(session.account->id))["player"]; };
    EXPECT_EQ(me()["status"], Json(2)) << "the seat waits for the buy-in";
    EXPECT_EQ(session.ask(provider.getTableByGUID(session.account->id)), found);

    const double buyIn = found["table"]["minDeposit"].number();
    EXPECT_TRUE(session.ask(provider.takePlayer(table, buyIn - 1)).isText()) << "too little";
    session.ask(provider.takePlayer(table, buyIn));
    EXPECT_EQ(session.me().chips(), chips - buyIn);

    // Never more than the call, until the chips in front have changed.
    session.ask(provider.getCurrentGame(table));
    const int seat = static_cast<int>(me()["index"].number());
    int turns = 0;
    for (int i = 0; i < 1000 && turns < 5; ++i) {
        session.advance(500);
        const Json game = session.ask(provider.getCurrentGame(table))["game"];
        if (game.isNone() || game["activeIndex"] != Json(seat)) continue;
        const Json own = me();
        EXPECT_FALSE(own["playerCards"]["values"].text().empty()) << "own cards are open";
        session.ask(game["currentRound"].text() == "SHOWDOWN"
                        ? provider.showCards(true)
                        : provider.doPlayerAction(table, game["biggestBet"].number() - own["bet"].number()));
        ++turns;
    }
    EXPECT_EQ(turns, 5);

    const auto stack = [&] {
        return static_cast<double>(session.server->tables->byId(table).table().seat(seat).stack);
    };
    while (session.server->tables->byId(table).table().hand)
        session.advance(500);
    const double won = stack();
    const double left = session.me().chips();
    session.ask(provider.freePlayer(table));
    EXPECT_EQ(session.me().chips(), left + won);
    EXPECT_TRUE(session.ask(provider.getTableByGUID(session.account->id))["table"].isNone());
}

} // namespace
