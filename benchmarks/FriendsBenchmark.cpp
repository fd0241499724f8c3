/*
 * Times the frames of a friends list with 1,000 entries while it scrolls. The fixture registers
 * the friends as users, opens the profile window on their page and plays the servers' answers; the
 * benchmark then has the page load its entries until no more come. The timed part advances time
 * and animations, validates and collects, but draws nothing.
 */
#include <benchmark/benchmark.h>

#include "OpenWindows.h"
#include "connection/providers/AuthProvider.h"
#include "player/friends/records/FriendsContracts.h"
#include "player/user/UserService.h"
#include "profile/window/FriendsView.h"
#include "profile/window/PopupUserProfile.h"
#include "support/NoNetwork.h"

namespace poker {
namespace {

constexpr int FRIENDS = 1000;

// The player's own window with all his friends, as the program dresses it.
struct FriendsWindow : OpenWindows {
    FriendsWindow() {
        test.injector().map<player::ISocialFriends>().toValue(make<NoNetwork>());
        player::PokerFriendsContract known;
        known.confirmedFriendsGlobalIds = List<Text>{};
        for (int i = 0; i < FRIENDS; ++i) {
            player::UserAvatarContract avatar;
            avatar.globalUserId = "friend" + std::to_string(i);
            avatar.nickName = "Константин " + std::to_string(i);
            avatar.pokerLevel = i % 200;
            known.confirmedFriendsGlobalIds.push_back(avatar.globalUserId);
            // Held here so that the users live as long as the window.
            people.push_back(test.get<player::UserService>()->getOrCreateUserBaseModel(avatar.globalUserId));
            people.back()->setAvatarModel(avatar);
        }
        test.get<popup::Window<popup::ProfileOpening>>()->open(
            {.user = test.user, .openPage = profile::FriendsView::CAPTION});
        // Each answer is followed by a settled loop, since the next question may depend on it:
        // first the friends, then who is online, then their tables.
        test.server.answer(toJson(known));
        test.loop.settle();
        auth.answer(R"({"usersListOnline":"friend3"})");
        test.loop.settle();
        test.game.answer(R"({"friendsTables":[]})");
        test.loop.settle();
        ValidationQueue::get().validateAll();
        list = seen<profile::FriendsView>(*stage).at(0);
    }

    PlayedServer<connection::AuthProvider> auth{test};
    std::vector<Ref<player::UserBaseModel>> people;
    Ref<profile::FriendsView> list;
};

// The program's own work for a frame while the friends scroll by.
void frameOfScrollingFriends(benchmark::State& state) {
    FriendsWindow window;
    profile::FriendsView& page = *window.list;
    const auto shown = [&page] { return static_cast<int>(page.list().dataProvider()->length()); };
    // Asks for more until a round adds nothing. If 50 show and then 100, the old count is smaller
    // and it goes on; at 1000 and 1000 it stops. Starting from -1 makes sure of a first request
    // even when the list is empty.
    for (int before = -1; std::exchange(before, shown()) < shown();) {
        page.raise(profile::FriendsView::ON_LOAD_PULL_DATA, shown());
        window.test.loop.settle();
        ValidationQueue::get().validateAll();
    }
    if (shown() < FRIENDS) return state.SkipWithError("not all friends show");
    double position = 0;
    for (auto _ : state) {
        // Starts again from the top once the end is passed, so any number of frames can be run.
        position = std::fmod(position + state.range(0), page.list().maxVerticalScrollPosition());
        page.list().scrollTo(0, position);
        window.test.advance(16);
        window.animator.advance();
        ValidationQueue::get().validateAll();
        window.painter.collect(*window.stage);
    }
}
// Argument: how far they move with each frame.
BENCHMARK(frameOfScrollingFriends)->Arg(5)->Arg(40)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace poker
