#include <gmock/gmock.h>

#include "connection/ServerEvent.h"
#include "controls/Buttons.h"
#include "controls/PlayerStatus.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "kit/ToggleButton.h"
#include "player/user/UserFriendsModel.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/FriendRow.h"
#include "runtime/Capabilities.h"
#include "runtime/WebBrowser.h"
#include "support/PlayedProgram.h"
#include "support/PlayedWebView.h"

using namespace poker;

namespace {

// What only a network's player has. The network's page is played here.
struct NetworkPlayer : testing::Test {
    using Row = profile::FriendViewListItemRenderer;

    NetworkPlayer() {
        Capabilities::current().languages = {"ru"}; // or two networks are missing
        game = std::make_unique<PlayedProgram>();
    }
    ~NetworkPlayer() override { WebBrowser::show = browser; }

    std::string site(const std::string& network) const {
        return "http://127.0.0.1:" + std::to_string(game->server->httpPort()) + "/" + network + "/";
    }
    void signIn(const std::string& button, const std::string& network, const std::string& landing) {
        game->tap(button);
        if (!game->waitFor([&] { return static_cast<bool>(page.view()); })) throw game->failure("No page");
        const auto key = game->server->networks.signIn(network, "Anna Lee");
        page.view()->land(site(network) + landing + "#access_token=" + key.token + "&user_id=" + key.userId +
                          "&session_secret_key=" + key.secret);
        game->awaitLobby();
    }

    // Scrolls through his friends until one of these can be touched.
    template <class T>
    T& inRowOf(const std::function<bool(const player::UserFriendModel&)>& isWanted,
               const std::string& name = "") {
        constexpr std::size_t FRIENDS = 4;
        game->closeWindows();
        game->tap(game->await<profile::Avatar>());
        game->openPage(FRIENDS);
        for (int tries = 0; tries < 30; ++tries) {
            game->pass(1.5); // until the list lies still
            T* found = game->find<T>([&](T& control) {
                const Row* row = rowOf(control);
                return row && (name.empty() || control.name() == name) && isWanted(*row->item());
            });
            if (found) return *found;
            game->drag({400, 310}, {400, 110});
        }
        throw game->failure("No such friend");
    }
    static const Row* rowOf(const DisplayObject& control) {
        const DisplayObject* one = &control;
        while (one && !dynamic_cast<const Row*>(one))
            one = one->parent();
        return static_cast<const Row*>(one);
    }
    static std::string statusOf(const Row& row) {
        auto& status = *PlayedProgram::all<controls::PlayerStatus>(const_cast<Row&>(row)).at(0);
        return PlayedProgram::all<TextRenderer>(status).at(0)->text();
    }

    bool shows(const std::string& start) const {
        return std::ranges::any_of(PlayedProgram::all<TextRenderer>(game->stage()),
                                   [&](const auto* text) { return text->text().starts_with(start); });
    }

    std::function<void(const std::string&)> browser = WebBrowser::show;
    PlayedWebView::Screen page;
    std::unique_ptr<PlayedProgram> game;
};

TEST_F(NetworkPlayer, VisitsAFriendsPageAndSeesAnotherComeWhomHeInvites) {
    std::string visited;
    WebBrowser::show = [&](const std::string& address) { visited = address; };
    signIn("FB", "fb", "signed-in.html");
    auto& face = inRowOf<profile::ExtendedAvatar>([](const auto& one) { return one.isSocial; });
    const server::Player& known = *game->server->world.playerByGlobalId(rowOf(face)->item()->globalUserId());
    game->tap(face);
    game->tap("theme_style_name_button_profile_social_fb");
    EXPECT_EQ(visited, site("fb") + "app_scoped_user_id/" + server::Networks::idOf(known));
    const auto shown = game->server->networks.answer({.path = visited.substr(visited.find("/fb/"))});
    ASSERT_TRUE(shown);
    EXPECT_THAT(shown->body, testing::HasSubstr(known.nickName()));

    auto& invitation =
        inRowOf<Button>([](const auto& one) { return one.isSocial && !one.isOnline(); }, "invite_friend");
    const Row& row = *rowOf(invitation);
    const std::string away =
        foundation::LocaleUtil::getInstance()->getPhrase("popups.userProfilePopup.friends.offline");
    EXPECT_EQ(statusOf(row), away);
    game->tap(invitation);
    EXPECT_TRUE(game->waitFor([&] { return statusOf(row) != away; }, 20)) << row.item()->globalUserId();
    const std::string tip =
        foundation::LocaleUtil::getInstance()->getPhrase("toolTip.friendAlreadyInTheGame");
    EXPECT_TRUE(game->waitFor([&] { return shows(tip); }, 2)) << "under the mouse";
    game->savePicture("friend-here");
    EXPECT_EQ(game->errors, std::vector<std::string>());
}

TEST_F(NetworkPlayer, HidesHisPageAndIsPraisedForJoiningTheGroup) {
    signIn("VK", "vk", "blank.html");
    const auto hides = [&] {
        game->closeWindows();
        game->tap("button_settings_triggered");
        game->pass(1);
        return game->find<Check>();
    };
    Check* check = hides();
    ASSERT_TRUE(check);
    EXPECT_TRUE(check->isSelected());
    EXPECT_TRUE(game->player().isAnonymous);
    game->savePicture("anonymity");
    game->tap(*check);
    game->savePicture("anonymity-off");
    game->server->play({.method = "changeAnonymity", .isHeld = true});
    check = hides();
    ASSERT_TRUE(check);
    EXPECT_FALSE(check->isSelected()) << "also before the server has answered";
    game->server->release();
    EXPECT_TRUE(game->waitFor([&] { return !game->player().isAnonymous; }));
    game->closeWindows();
    game->pass(1);
    EXPECT_FALSE(game->player().isAnonymous);

    // The connection is dead already when he hides it again.
    game->server->play({.method = "changeAnonymity", .isDropped = true});
    game->tap(*hides());
    game->closeWindows();
    game->get<EventDispatcher>()->raise(connection::ServerEvent::INVALID_SESSION);
    EXPECT_TRUE(game->waitFor([&] { return game->player().isAnonymous; }));
    game->awaitLobby();
    check = hides();
    ASSERT_TRUE(check);
    EXPECT_TRUE(check->isSelected());
    game->savePicture("anonymity-again");

    game->server->networks.putIntoGroup(&game->player());
    game->start();
    game->awaitLobby();
    check = hides();
    ASSERT_TRUE(check);
    EXPECT_TRUE(check->isSelected());
    // A refusal takes his choice back before his eyes.
    game->tap(*check);
    game->server->play({.method = "changeAnonymity", .isHeld = true, .isFailed = true});
    check = hides();
    ASSERT_TRUE(check);
    EXPECT_FALSE(check->isSelected());
    game->server->release();
    EXPECT_TRUE(game->waitFor([&] { return check->isSelected(); }));

    game->closeWindows();
    game->tap(game->await<controls::NotificationButton>());
    const std::string praise = foundation::StringUtil::trim(
        foundation::LocaleUtil::getInstance()->getPhrase("common.achievements.caption.typeGroup", ""));
    EXPECT_TRUE(game->waitFor([&] { return shows(praise); }, 10)) << praise;
    game->savePicture("group");
    EXPECT_EQ(game->errors, std::vector<std::string>());
}

} // namespace
