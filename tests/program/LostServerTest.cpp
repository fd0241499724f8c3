#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <csignal>

#include "application/view/StageCovers.h"
#include "foundation/locale/LocaleUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "support/PlayedProgram.h"

using namespace poker;
using namespace keys;

namespace {

constexpr const char* RECONNECTS = "popups.error_view.connection";
constexpr const char* IS_LOST = "popups.error_view.error";

// A game server in a process of its own, which can hang and be killed. It is made before there is anything to
// share, and listens from start() on.
class ServerProcess {
public:
    ServerProcess() {
        RealBroker::instance();
        int ends[2];
        if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0) throw Error("No wire");
        process_ = fork();
        close(ends[process_ ? 1 : 0]);
        wire_ = ends[process_ ? 0 : 1];
        if (process_) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        run();
        _exit(1);
    }
    ~ServerProcess() {
        kill();
        close(wire_);
    }
    ServerProcess(const ServerProcess&) = delete;

    // Returns the port; 0 chooses one.
    int start(int httpPort = 0) {
        if (write(wire_, &httpPort, sizeof httpPort) < 0 || read(wire_, &httpPort, sizeof httpPort) <= 0)
            throw Error("The server doesn't start");
        return httpPort;
    }
    void hang() { ::kill(process_, SIGSTOP); }
    void goOn() { ::kill(process_, SIGCONT); }
    void kill() {
        if (process_ <= 0) return;
        ::kill(process_, SIGKILL);
        waitpid(std::exchange(process_, 0), nullptr, 0);
    }

private:
    void run() {
        int httpPort = 0;
        if (read(wire_, &httpPort, sizeof httpPort) <= 0) return;
        const auto clock = make<HastyClock>();
        clock->speed = 2; // the client runs faster: a turn's time doesn't end
        Loop loop{clock};
        const auto server = startServer(0.2, httpPort);
        httpPort = server->httpPort();
        if (write(wire_, &httpPort, sizeof httpPort) > 0) loop.run();
    }

    pid_t process_ = 0;
    int wire_ = -1;
};

struct LostServer : testing::Test {
    LostServer() {
        game.clock->speed = PATIENT;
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
        game.clock->speed = 100; // nobody answers
        if (!game.waitFor(isThere, seconds)) throw game.failure("No band says \"" + text + "\"");
        game.clock->speed = PATIENT;
        game.pass(1);
        game.savePicture(phrase);
    }
    static constexpr double PATIENT = 3; // the server has its time to answer
    ServerProcess server, nextServer;
    int httpPort = server.start();
    PlayedProgram game{RealBroker::instance().port(), httpPort};
};

TEST_F(LostServer, givesTheTurnBackWhenItHasHung) {
    const auto before = std::pair(seat(), game.shownChips());
    server.hang();
    awaitBand(RECONNECTS, 90);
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

// It has forgotten its players.
TEST_F(LostServer, isFoundByTheNextStartWhenItWasKilled) {
    server.kill();
    nextServer.start(httpPort);
    awaitBand(IS_LOST, 300);
    game.start();
    game.await(PLAY_NOW);
    game.closeWindows();
    game.tap(PLAY_NOW);
    game.await(BUY_IN);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
