#include <gmock/gmock.h>

#include <set>

#include "foundation/errors/Errors.h"
#include "runtime/InputEvents.h"
#include "runtime/WindowStage.h"
#include "social/api/OAuthConnector.h"
#include "support/HttpServer.h"
#include "support/TestSession.h"
#include "support/TestStage.h"
#include "support/VirtualScreen.h"

namespace poker {
namespace {

using social::OAuthConnector;
using social::TokenResponse;

// A network's page in a real window, and the program that shows it.
struct SignInPage : testing::Test {
    SignInPage() {
        setenv("SDL_VIDEODRIVER", "x11", 1);
        stage = make<WindowStage>("test", 1024, 768, false);
    }
    void open(const std::string& path = "authorize", Ref<Stage> on = {}) {
        const std::string vk = "http://127.0.0.1:" + std::to_string(session.server->httpPort()) + "/vk/";
        outcome.clear();
        own = screen.focus();
        connector = make<OAuthConnector>(on ? on : stage);
        connector
            ->getAccessToken({.authEndpoint = path.find("//") == std::string::npos ? vk + path : path,
                              .clientId = "8674",
                              .redirectUri = vk + "blank.html",
                              .refusal = "error=access_denied&error_reason=user_denied"})
            .then(unowned([this](const TokenResponse& response) {
                      outcome = "signed in";
                      answer = response;
                  }),
                  unowned([this](const Ref<Error>& error) { outcome = error->text(); }));
    }
    // It takes the keyboard then.
    bool isShown() {
        return session.loop.waitFor([this] { return screen.focus() != own; });
    }
    // For what may come too early, and be done again. The game itself hears nothing meanwhile.
    std::string actUntilItEnds(const std::string& action) {
        session.loop.waitFor([&] {
            screen.act(action);
            return endsWithin(0.5);
        });
        return outcome;
    }
    bool endsWithin(double seconds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
        session.loop.waitFor([&] { return !outcome.empty() || std::chrono::steady_clock::now() > end; });
        return !outcome.empty();
    }
    // Also when the game's own window has the key that it ends with.
    const std::string& end() {
        session.loop.waitFor([this] {
            session.loop.advance(1);
            return !outcome.empty();
        });
        return outcome;
    }

    VirtualScreen screen{1024, 768};
    TestSession session;
    Ref<WindowStage> stage;
    Ref<OAuthConnector> connector;
    std::string own; // the window that has the keyboard without a page
    std::string outcome;
    TokenResponse answer;
};

TEST_F(SignInPage, givesTheKeyOfWhoSignsInThere) {
    std::set<std::string> ids;
    for (const std::string name : {"A n n a", "B e n"}) { // who comes next is asked anew
        open();
        ASSERT_TRUE(isShown());
        screen.act("mousemove 512 186 click 1 key " + name + " Tab s e c r e t Return");
        ASSERT_EQ(end(), "signed in");
        const std::string id = answer.value("user_id");
        EXPECT_TRUE(session.server->networks.isKeyOf("VK_MOBILE", id, answer.value("access_token")));
        ids.insert(id);
    }
    EXPECT_EQ(ids.size(), 2);
}

TEST_F(SignInPage, hasTheKeyboardAsSoonAsItShows) {
    open();
    ASSERT_TRUE(isShown());
    screen.act("key A n n a Tab s e c r e t Return");
    EXPECT_EQ(end(), "signed in");
}

// Whatever the page does: the player can still leave it, and nothing else has happened.
TEST_F(SignInPage, isNoMatchForAHostileOne) {
    const std::filesystem::path home = newFolder();
    std::filesystem::create_directories(home / "Downloads");
    setenv("HOME", home.c_str(), 1);
    const std::string landing =
        "http://127.0.0.1:" + std::to_string(session.server->httpPort()) + "/vk/blank.html#access_token=x";
    const std::string pages[] = {
        "<a download=evil.txt href='data:text/plain,x'>x</a><script>document.links[0].click()</script>",
        "<script>location = 'mailto:a@b.c'; setTimeout(() => location = 'app://x', 300)</script>",
        "<iframe src='" + landing + "'></iframe>",
        "<script>let i = 0; const long = 'x'.repeat(60000);"
        "setInterval(() => { for (let k = 0; k < 200; ++k) location.hash = long + ++i }, 0)</script>",
    };
    for (const std::string& page : pages) {
        HttpServer hostile;
        hostile.answer = [&](const HttpServer::Request&) {
            return HttpServer::reply("<h1>Welcome</h1>" + page, "200 OK", "Content-Type: text/html\r\n");
        };
        open(hostile.url("/"));
        EXPECT_FALSE(endsWithin(5)) << outcome << " by " << page;
        const auto pressed = std::chrono::steady_clock::now();
        screen.act("mousemove 512 400 click 1 key Escape");
        EXPECT_EQ(end(), make<foundation::CancelError>()->text()) << page;
        EXPECT_LT(std::chrono::steady_clock::now() - pressed, std::chrono::seconds(10)) << page;
    }
    for (const auto& file : std::filesystem::recursive_directory_iterator(home))
        EXPECT_NE(file.path().filename(), "evil.txt");
    std::filesystem::remove_all(home);
}

TEST_F(SignInPage, endsWhenThePlayerLeavesItOrItCannotShow) {
    const std::string cancelled = make<foundation::CancelError>()->text();
    const auto fromStage = [this] {
        open();
        stage->raise(KeyEvent::KEY_DOWN, Key::BACK, false, false);
        session.loop.settle();
        return outcome;
    };
    EXPECT_EQ(fromStage(), cancelled);
    open();
    EXPECT_EQ(actUntilItEnds("mousemove 512 347 click 1"), cancelled) << "refused";
    for (const char* key : {"Escape", "ctrl+b"}) {
        session.server->play({.method = "/vk/authorize", .isHeld = true});
        open();
        EXPECT_EQ(actUntilItEnds(std::string("mousemove 512 400 click 1 key ") + key), cancelled) << key;
    }

    // The game has the keyboard again.
    int keys = 0;
    stage->listen(KeyEvent::KEY_DOWN, unowned([&keys](KeyEvent& event) { keys += event.key == Key::C; }));
    screen.act("key c");
    EXPECT_TRUE(session.loop.waitFor([&] {
        session.loop.advance(20);
        return keys == 1;
    }));

    const int closedPort = server::HttpServer(0, {}).port();
    open("http://127.0.0.1:" + std::to_string(closedPort) + "/");
    EXPECT_THAT(end(), testing::StartsWith("Error: The page can't be shown: "));
    open();
    std::system("kill $(pgrep -P $PPID poker-page)");
    EXPECT_EQ(end(), "Error: The web view has died");
    open("authorize", make<TestStage>());
    EXPECT_THAT(end(), testing::StartsWith("Error: There is no web view: "));
    EXPECT_TRUE(session.loop.waitFor([this] { return screen.programs().empty(); }));
}

} // namespace
} // namespace poker
