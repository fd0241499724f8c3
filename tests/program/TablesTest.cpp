#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <random>
#include <set>

#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "lobby/LobbyView.h"
#include "support/PlayedProgram.h"

using namespace poker;

namespace {

constexpr const char* CALL = "check_call_button_type";
constexpr const char* BUY_IN = "popups.buyIn.actionButton.play";
constexpr const char* BACK = "view.backFromAway";
constexpr const char* DRAWER = "theme_style_name_open_top_panel";
constexpr const char* EXIT = "view.gameSidePanel.exit";
constexpr Point BESIDE_THE_DRAWER{400, 200};
constexpr const char* LOBBY = "play_now_type";

// Of entering, paging, buying in, topping up and leaving.
const std::vector<std::string> QUESTIONS{"getTableByCriteria",    "getTableByTableId", "getTableByGUID",
                                         "takeActiveTablePlayer", "getCurrentGame",    "getGamePots",
                                         "getTablePlayers",       "getPlayerCards",    "takeLookLikeTables",
                                         "reservePlayer",         "takePlayer",        "validateFreePlayer",
                                         "increasePlayerBalance"};

// Between the tables, when something goes wrong there. The disabled one has not yet been seen to pass:
// run it by hand with --gtest_also_run_disabled_tests.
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
                game.tapAt(BESIDE_THE_DRAWER);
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
        const auto isAsked = [this] { return game.find(DRAWER) || game.find(LOBBY); };
        for (int windows = 0; !game.waitFor(isAsked, 10); ++windows) {
            if (windows == 10) throw game.failure("Nothing can be touched");
            if (game.find(BUY_IN)) return play();
            game.pressKey(SDLK_ESCAPE); // prompts
        }
        if (game.find(LOBBY)) {
            EXPECT_EQ(game.table(), nullptr);
            return;
        }
        game.pressKey(SDLK_ESCAPE);
        game.await(EXIT, 5);
        game.tapAt(BESIDE_THE_DRAWER);
        play();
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
    game.tap(LOBBY);
    for (const auto& [name, come] : moments) {
        SCOPED_TRACE(name);
        come();
        loseConnection();
        game.pass(5);
        play();
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// What happens between the tables, with answers that fail, say nothing, are odd, late, lost or never come.
// ROUNDS=50 makes it a long run, SEED=2 another one.
TEST_F(Tables, DISABLED_arePlayableWhateverTheServerAnswers) {
    using server::Script;
    const std::vector<Script> kinds{{.isFailed = true},  {.body = Json::object()}, {.body = Json("odd")},
                                    {.isDropped = true}, {.isLost = true},         {.delay = 4000},
                                    {.delay = 20'000}};
    const auto setting = [](const char* name, int otherwise) {
        const char* text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    };
    game.player().chips() += 1'000'000; // for the dearest table
    game.server->tables->tellAccount(game.player());
    std::mt19937 random(static_cast<unsigned>(setting("SEED", 1)));
    for (int round = 0; round < setting("ROUNDS", 3); ++round) {
        Script script = kinds[random() % kinds.size()];
        script.method = QUESTIONS[random() % QUESTIONS.size()];
        script.times = random() % 2 ? 1 : 5;
        SCOPED_TRACE(script.method + " " + std::to_string(round));
        game.server->play(script);
        if (game.find(LOBBY)) {
            game.tap(LOBBY);
        } else if (random() % 3 == 0) {
            game.tap(DRAWER);
            game.pass(0.5);
            game.tap(random() % 2 ? EXIT : "view.gameSidePanel.leave");
            if (game.find(EXIT)) game.tapAt(BESIDE_THE_DRAWER);
        } else {
            game.turnPage(random() % 2);
        }
        game.pass(3);
        if (game.find(BUY_IN)) game.tap(BUY_IN);
        game.pass(20);
        game.server->clearScripts();
        settle();
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// The window is away: the hands go on, and the player is taken to the lobby in the end.
TEST_F(Tables, goOnWhileTheWindowIsMinimised) {
    game.tap(LOBBY);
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
    EXPECT_TRUE(game.waitFor([this] { return !game.all<lobby::LobbyView>(game.stage()).empty(); }));
    game.closeWindows();
    game.await(LOBBY);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
