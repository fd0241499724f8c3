/*
 * Plays sign-ins of OAuthConnector in a web view and checks how the last address becomes a token
 * response, an error or a cancel. Each test opens a connector, moves the played page and lets the
 * loop settle, after which outcome holds the result as text. The tests also cover the state that
 * ties an answer to its request, the page's frame, the closing key and the end of a connector that
 * is dropped early.
 */
#include "social/api/OAuthConnector.h"

#include <gmock/gmock.h>

#include "runtime/InputEvents.h"
#include "support/PlayedWebView.h"
#include "support/TestLoop.h"
#include "support/TestStage.h"

using namespace poker;
using namespace poker::social;

namespace {

struct OAuth : testing::Test {
    // Clears the outcome so that an old one can't pass for the new, and replaces the connector,
    // which ends a sign-in that is still open.
    void open() {
        outcome.clear();
        connector = make<OAuthConnector>(stage);
        connector
            ->getAccessToken({.authEndpoint = "https://network/authorize",
                              .clientId = "7",
                              .redirectUri = "https://network/blank.html",
                              .scope = "friends,wall",
                              .parameters = {{"display", "mobile"}},
                              .refusal = "error=access_denied&error_reason=user_denied"})
            .then(unowned([this](const TokenResponse& response) {
                      outcome = response.value("access_token") + " for " + response.value("user_id");
                  }),
                  unowned([this](const Ref<Error>& error) { outcome = error->text(); }));
    }

    TestLoop test;
    PlayedWebView::Screen screen;
    Ref<TestStage> stage = make<TestStage>();
    Ref<OAuthConnector> connector;
    std::string outcome;
};

TEST_F(OAuth, endsWithWhatTheNetworkAddsToItsLastAddress) {
    // The result may stand behind # or ?, and escapes are decoded: a%2Fb+c becomes "a/b c". The
    // last row contains the refusal given in open(), so it is a cancel despite its extra
    // description.
    const std::pair<const char*, const char*> ends[] = {
        {"https://network/blank.html#access_token=a%2Fb+c&user_id=5", "a/b c for 5"},
        {"https://network/blank.html?error=server_error&error_description=Try%20later#_=_",
         "Error: Try later, code: server_error"},
        {"https://network/blank.html#error=access_denied&error_reason=user_denied&error_description=No",
         "CancelError: "},
    };
    for (const auto& [address, expected] : ends) {
        open();
        EXPECT_THAT(screen.view()->address,
                    testing::StartsWith(
                        "https://network/authorize?response_type=token&client_id=7&redirect_uri="
                        "https%3a%2f%2fnetwork%2fblank.html&scope=friends%2cwall&display=mobile&state="));
        // An address other than the redirect one is a step inside the network's own pages and must
        // leave the view open.
        screen.view()->locationChanging.dispatch("https://network/password");
        test.settle();
        ASSERT_TRUE(screen.view());
        screen.view()->land(address);
        EXPECT_FALSE(screen.view()) << "it is closed at once";
        test.settle();
        EXPECT_EQ(outcome, expected);
    }
}

TEST_F(OAuth, takesNoKeyOfAnotherSignIn) {
    open();
    const std::string earlier = parametersOf(screen.view()->address).at("state");
    // No state, an empty one and the state of the previous sign-in must all be turned down, which
    // also requires a new state on each open().
    for (const std::string& state : {std::string(), std::string("&state="), "&state=" + earlier}) {
        open();
        screen.view()->locationChanging.dispatch("https://network/blank.html#access_token=stranger" + state);
        test.settle();
        EXPECT_EQ(outcome, "Error: The network has answered another sign-in") << state;
    }
}

TEST_F(OAuth, keepsItsPlaceAndHearsKeysBeforeTheGame) {
    int keys = 0;
    // Counts the keys that get through to the game, to show which ones the connector holds back.
    stage->listen(KeyEvent::KEY_DOWN, unowned([&keys] { ++keys; }), 1000);
    stage->resize(1000, 600);
    open();
    // The margins are 10% of the width and 7.5% of the height: 1000 by 600 gives 100 and 45,
    // leaving 800 by 510.
    EXPECT_EQ(screen.view()->frame, (WebView::Frame{100, 45, 800, 510}));
    stage->resize(2000, 1000);
    EXPECT_EQ(screen.view()->frame, (WebView::Frame{200, 75, 1600, 850}));
    stage->raise(KeyEvent::KEY_DOWN, Key::B, false, false);
    EXPECT_TRUE(screen.view());
    // With the first flag set, B closes the page and is kept from the game, so the count stays at
    // 1.
    stage->raise(KeyEvent::KEY_DOWN, Key::B, true, false);
    EXPECT_FALSE(screen.view());
    EXPECT_EQ(keys, 1);
    // Lets the cancelled sign-in finish before the next open() clears the outcome.
    test.settle();

    open();
    // Dropping the connector closes the page and calls neither callback.
    connector = nullptr;
    EXPECT_FALSE(screen.view());
    test.settle();
    EXPECT_EQ(outcome, "");
}

} // namespace
