#include <gmock/gmock.h>

#include "player/user/UserFriendsModel.h"
#include "player/user/UserProfileModel.h"
#include "runtime/Capabilities.h"
#include "social/SocialEvent.h"
#include "social/SocialService.h"
#include "support/PlayedProgram.h"
#include "support/VirtualScreen.h"

using namespace poker;

namespace {

// Through the real page of each network, as the local server shows it.
struct NetworkSignIn : testing::Test {
    NetworkSignIn() {
        PlayedProgram::videoDriver = "x11";
        Capabilities::current().languages = {"ru"}; // or two of them are missing
        game = std::make_unique<PlayedProgram>();
    }
    void open(const std::string& button) {
        SDL_Window* window = SDL_GL_GetCurrentWindow();
        SDL_SetWindowSize(window, 1024, 768);
        SDL_SetWindowPosition(window, 0, 0);
        game->pass(0.5);
        game->clock->keepRealTime(true); // the page's programs are none of ours
        game->tap(button);
    }
    void signIn(const std::string& button) {
        const std::string own = screen.focus();
        open(button);
        // The page takes the keyboard as soon as it shows.
        if (!game->waitFor([&] { return screen.focus() != own; })) throw game->failure("No page");
        screen.act("key A n n a Tab s e c r e t Return");
        if (!game->waitFor([this] { return game->get<social::SocialService>()->isAuthorized(); }))
            throw game->failure("The page doesn't sign him in");
        game->clock->keepRealTime(false);
        game->awaitLobby();
    }

    VirtualScreen screen{1024, 768};
    std::unique_ptr<PlayedProgram> game;
};

TEST_F(NetworkSignIn, bringsThePlayerWithHisFriendsAndIsKeptUntilHeLeaves) {
    open("OK");
    ASSERT_TRUE(game->waitFor([this] { return !screen.programs().empty(); }));
    screen.act("mousemove 970 100 mousemove 975 110 click 1"); // the cross beside the page
    ASSERT_TRUE(game->waitFor([this] { return screen.programs().empty(); }));

    signIn("FB");
    game->savePicture("network-lobby");
    const auto user = game->get<player::UserApplicationModel>();
    EXPECT_EQ(user->nickName(), "Anna");
    EXPECT_FALSE(user->profile().photoBigUrl().empty());
    EXPECT_TRUE(game->waitFor([&] { return user->friends().friends().size() > 30; })) << "also from there";

    game->start();
    game->awaitLobby(); // without a question
    game->get<EventDispatcher>()->raise(social::SocialEvent::ON_USER_LOGOUT);
    for (const char* network : {"VK", "OK"}) {
        SCOPED_TRACE(network);
        game->await(network);
        signIn(network);
        EXPECT_EQ(game->get<player::UserApplicationModel>()->nickName(), "Anna");
        game->get<EventDispatcher>()->raise(social::SocialEvent::ON_USER_LOGOUT);
    }
    game->await("VK");
    EXPECT_EQ(screen.programs(), "");
    EXPECT_EQ(game->errors, std::vector<std::string>());
}

} // namespace
