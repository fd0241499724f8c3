#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <random>
#include <set>

#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/screen/GameRoom.h"
#include "support/PlayedProgram.h"

using namespace poker;
using namespace keys;

namespace {

constexpr const char* EXIT = "view.gameSidePanel.exit";
constexpr Point FELT{400, 200};

// Between the tables, when something goes wrong there.
struct Tables : testing::Test {
    Tables() { game.signIn(); }

    // The wire is cut, as the network would do it.
    void loseConnection() {
        for (const int socket : brokerSockets()) {
            if (!servers_.contains(socket)) shutdown(socket, SHUT_RDWR);
        }
    }
    // Sits down if he doesn't sit yet, and acts at his turn.
    void play() {
        while (true) {
            const auto isAsked = [this] {
                return game.find(EXIT) || game.find(CALL) || game.find(BUY_IN) || game.find(BACK) ||
                       game.chair();
            };
            if (!game.waitFor(isAsked, 120)) throw game.failure("He can't play");
            if (game.find(CALL)) break;
            if (game.find(BUY_IN)) {
                game.tap(BUY_IN);
            } else if (game.find(EXIT)) {
                game.tapAt(FELT);
            } else if (game.find(BACK)) {
                game.tap(BACK);
            } else {
                game.tap(*game.chair());
            }
            game.pass(3);
        }
        game.awaitTurn();
        game.tap(CALL);
    }

    // He can play, or is in the lobby and nowhere else. The back key opens the drawer.
    void settle() {
        const auto isAsked = [this] { return game.find(DRAWER) || game.find(PLAY_NOW); };
        for (int windows = 0; !game.waitFor(isAsked, 10); ++windows) {
            if (windows == 10) throw game.failure("Nothing can be touched");
            if (game.find(BUY_IN)) return play();
            game.pressKey(SDLK_ESCAPE); // prompts
        }
        if (game.find(PLAY_NOW)) {
            game.closeWindows();
            EXPECT_FALSE(game.get<game::CurrentGame>()->get());
            return;
        }
        game.tapAt(FELT); // the pointer may lie on a player, whose menu closes first
        game.pressKey(SDLK_ESCAPE);
        game.await(EXIT, 5);
        game.tapAt(FELT);
        play();
    }

    void tapInDrawer(const char* choice) {
        game.tap(DRAWER);
        game.pass(0.5);
        if (game.find(choice)) game.tap(choice); // he may have no seat to leave, or to bring chips to
    }
    void topUp() {
        tapInDrawer("view.gameSidePanel.rebuy");
        game.pass(0.5);
        if (game.find("popups.settings.ok")) game.tap("popups.settings.ok");
    }
    // Whenever he is asked for something.
    void playOn(double seconds) {
        game.pass(1);
        if (game.find(EXIT)) game.tapAt(FELT);
        for (const double end = game.loop.time() + 1000 * seconds; game.loop.time() < end; game.pass(1)) {
            for (const char* button : {BUY_IN, CALL}) {
                if (game.find(button)) game.tap(button);
            }
        }
    }

    PlayedProgram game;

private:
    static std::set<int> brokerSockets() {
        std::set<int> found;
        for (int file = 3; file < 1024; ++file) {
            sockaddr_in peer{};
            socklen_t size = sizeof peer;
            if (getpeername(file, reinterpret_cast<sockaddr*>(&peer), &size) == 0 &&
                ntohs(peer.sin_port) == RealBroker::instance().port())
                found.insert(file);
        }
        return found;
    }

    const std::set<int> servers_ = brokerSockets();
};

TEST_F(Tables, arePlayableAfterALostConnection) {
    const std::vector<std::pair<const char*, std::function<void()>>> moments{
        {"under the buy-in popup", [this] { game.await(BUY_IN); }},
        {"with the drawer open", [this] { game.tap(DRAWER); }},
        {"during a slide", [this] { game.turnPage(true); }},
    };
    game.tap(PLAY_NOW);
    for (const auto& [name, come] : moments) {
        SCOPED_TRACE(name);
        come();
        loseConnection();
        game.pass(5);
        play();
        EXPECT_EQ(game.all<game::GameRoom>(game.stage()).size(), 1U);
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// With answers that fail, say nothing, are odd or empty, late, lost or never come. ROUNDS=50 makes it a long
// run, SEED=2 another one.
TEST_F(Tables, arePlayableWhateverTheServerAnswers) {
    using server::Script;
    const Json empty =
        parseJson(R"({"table":{"id":1,"placesCount":6},"tables":[{}],"game":{},"players":[{}],)"
                  R"("player":{},"tablePots":[{}]})");
    const std::vector<Script> troubles{{.isFailed = true},
                                       {.isDropped = true},
                                       {.isLost = true},
                                       {.isLost = true, .body = Json::object()},
                                       {.isLost = true, .body = Json("odd")},
                                       {.isLost = true, .body = empty},
                                       {.delay = 4000},
                                       {.delay = 20'000}};
    struct Way {
        std::function<void()> take;
        std::vector<std::string> questions;
    };
    const Way playNow{[this] { game.tap(PLAY_NOW); },
                      {"takeActiveTablePlayer", "getCurrentGame", "getTablePlayers", "getGamePots",
                       "getPlayerByGuid", "reservePlayer", "takePlayer"}};
    const std::vector<std::string> paging{"takeLookLikeTables", "getTableByTableId", "validateFreePlayer",
                                          "getCurrentGame",     "getTablePlayers",   "getGamePots"};
    const std::vector<Way> ways{
        {[this] { game.turnPage(true); }, paging},
        {[this] { game.turnPage(false); }, paging},
        {[this] { topUp(); }, {"increasePlayerBalance", "getPlayerCards"}},
        {[this] { tapInDrawer("view.gameSidePanel.leave"); }, {"validateFreePlayer"}},
        {[this] { tapInDrawer(EXIT); }, {"validateFreePlayer"}},
    };
    const auto setting = [](const char* name, int otherwise) {
        const char* text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    };
    std::mt19937 random(static_cast<unsigned>(setting("SEED", 1)));
    const auto one = [&random](const auto& of) { return of[random() % of.size()]; };
    for (int round = 0; round < setting("ROUNDS", 6); ++round) {
        game.player().chips() = 50'000'000; // for the dearest table
        game.server->tables->tellAccount(game.player());
        const Way way = game.find(PLAY_NOW) ? playNow : one(ways);
        Script script = one(troubles);
        script.method = one(way.questions);
        script.times = random() % 2 ? 1 : 5;
        SCOPED_TRACE(script.method + " " + std::to_string(round));
        try {
            game.server->play(script);
            way.take();
            playOn(20);
            game.server->clearScripts();
            settle();
        } catch (const Error& error) {
            FAIL() << error.text();
        }
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// The window is away: the hands go on, and the player is taken to the lobby in the end.
TEST_F(Tables, goOnWhileTheWindowIsMinimised) {
    game.tap(PLAY_NOW);
    play();
    server::Dealer& dealer = *game.table();
    game.turnWindow(SDL_WINDOWEVENT_MINIMIZED);
    std::set<int> hands;
    const auto follow = [&] {
        if (const auto hand = dealer.game()) hands.insert(hand->id);
        return false;
    };
    game.waitFor(follow, 150);
    EXPECT_GT(hands.size(), 3U);
    EXPECT_EQ(game.get<game::CurrentGame>()->get()->table().id(), dealer.kind.id);
    EXPECT_TRUE(game.waitFor([this] { return !game.get<game::CurrentGame>()->get(); }, 160));
    game.turnWindow(SDL_WINDOWEVENT_RESTORED);
    game.awaitLobby();
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
