#include <gtest/gtest.h>

#include "application/view/StageCovers.h"
#include "foundation/locale/LocaleUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "support/Flavour.h"
#include "support/OtherProcess.h"
#include "support/PlayedProgram.h"

using namespace poker;
using namespace keys;

namespace {

constexpr const char* RECONNECTS = "popups.error_view.connection";
constexpr const char* IS_LOST = "popups.error_view.error";

// A game server in a process of its own, which can hang and be killed. It listens from start() on.
class ServerProcess {
public:
    // Returns the port; 0 chooses one. It remembers its players in the file.
    int start(int httpPort = 0, const std::string& playersFile = {}) {
        process_.wire.send(std::to_string(httpPort) + " " + playersFile);
        return std::stoi(process_.wire.await());
    }
    void hang() { process_.signal(SIGSTOP); }
    void goOn() { process_.signal(SIGCONT); }
    void kill() { process_.kill(); }

private:
    static void run(const Wire& wire) {
        const std::string order = wire.await();
        Loop loop{make<SharedClock>()};
        const auto server = startServer(0.2, std::stoi(order), order.substr(order.find(' ') + 1));
        wire.send(std::to_string(server->httpPort()));
        loop.run();
    }

    OtherProcess process_{run};
};

struct LostServer : testing::Test {
    LostServer() {
        game.signIn();
        game.tap(PLAY_NOW);
        game.tap(BUY_IN);
        game.await(CALL, 240);
        game.pass(3); // all chips come to rest
    }
    // The table, and his chair there.
    std::pair<int, int> seat() {
        const auto model = game.get<game::CurrentGame>()->get();
        return {model->table().id(), model->mePokerPlayer()->index()};
    }
    // The band across everything.
    void awaitBand(const char* phrase, double seconds) {
        const std::string text(foundation::LocaleUtil::getInstance()->getPhrase(phrase));
        const auto isThere = [&] {
            const auto bands = game.all<application::ErrorView>(game.stage());
            return !bands.empty() && game.all<Label>(*bands[0]).at(0)->text() == text;
        };
        if (!game.waitFor(isThere, seconds)) throw game.failure("No band says \"" + text + "\"");
        game.pass(1);
        game.savePicture(phrase);
    }
    ServerProcess server, nextServer;
    TestFolders files;
    const std::string playersFile = files.root / "players.json";
    int httpPort = server.start(0, playersFile);
    PlayedProgram game{RealBroker::instance().port(), httpPort};
};

// As players and testers get the game, with the settings of their stage.
struct ReleaseStage : testing::WithParamInterface<const char*> {
    const Flavour flavour{2, GetParam()};
};
struct LostServerInStage : ReleaseStage, LostServer {};
INSTANTIATE_TEST_SUITE_P(Shipped, LostServerInStage, testing::Values("production", "test"));

TEST_F(LostServer, givesTheTurnBackWhenItHasHung) {
    const auto before = std::pair(seat(), game.shownChips());
    server.hang();
    awaitBand(RECONNECTS, 20);
    server.goOn();
    game.await(CALL);
    game.pass(3);
    EXPECT_EQ(std::pair(seat(), game.shownChips()), before);
    game.tap(CALL);
    EXPECT_TRUE(game.waitFor([this] { return !game.find(CALL); }, 10));
    game.await(CALL, 240); // the server has heard him: he isn't away
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST_F(LostServer, leadsTheNextStartToTheSeatWhenItHasHungTooLong) {
    const auto before = seat();
    server.hang();
    awaitBand(IS_LOST, 600);
    server.goOn();
    game.start();
    const auto isBack = [this] { return game.find(CALL) || game.find(BACK); };
    if (!game.waitFor(isBack)) throw game.failure("He doesn't come back");
    EXPECT_EQ(seat(), before);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST_P(LostServerInStage, isWaitedForWellOverAMinute) {
    const auto before = seat();
    server.hang();
    awaitBand(RECONNECTS, 20);
    game.pass(90);
    server.goOn();
    game.await(CALL, 240);
    EXPECT_EQ(seat(), before);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST_F(LostServer, givesTheChipsBackWhenItWasKilled) {
    server.kill();
    nextServer.start(httpPort, playersFile);
    const auto& texts = *foundation::LocaleUtil::getInstance();
    game.await(texts.getPhrase("Errors.seatGone") + ". " + texts.getPhrase("Errors.chipsAreBack"));
    game.savePicture("seatGone");
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// It says nothing any more, until the player signs in anew: right after a start, and again on his way back.
TEST(SilentServer, leadsToTheSeatAsSoonAsItAnswers) {
    PlayedProgram game;
    game.signIn();
    game.tap(PLAY_NOW);
    game.tap(BUY_IN);
    game.await(CALL, 240);
    const server::Dealer* table = game.table();
    std::vector<std::string> silences{"getTablePlayers", "getTableByGUID"};
    game.server->asked.add(unowned([&](const std::string& method) {
        if (method == "authUser") game.server->clearScripts();
        if (silences.empty() || method != silences.back()) return;
        silences.pop_back();
        for (const std::string& silent : {method, std::string("keepAlive")})
            game.server->play({.method = silent, .times = -1, .isDropped = true});
    }));
    game.start();
    ASSERT_TRUE(game.waitFor([&] { return silences.empty() && (game.find(CALL) || game.find(BACK)); }));
    EXPECT_EQ(game.get<game::CurrentGame>()->get()->table().id(), table->kind.id);
    EXPECT_EQ(game.table(), table);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// It has forgotten its players.
TEST_F(LostServer, isFoundByTheNextStartWhenItWasKilled) {
    server.kill();
    nextServer.start(httpPort);
    awaitBand(IS_LOST, 300);
    game.start();
    game.awaitLobby();
    game.tap(PLAY_NOW);
    game.await(BUY_IN);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
