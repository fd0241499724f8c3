#include <gtest/gtest.h>

#include "Chat.h"
#include "chat/view/PrivateChatRows.h"
#include "chat/view/PrivateChatView.h"
#include "controls/Buttons.h"
#include "kit/TextInput.h"
#include "kit/ToggleButton.h"
#include "popup/frame/PopupTabPanel.h"
#include "profile/Avatar.h"
#include "profile/tops/PopupTopView.h"
#include "support/Flavour.h"
#include "support/PlayedProgram.h"

using namespace poker;

namespace {

using Lines = std::vector<std::string>;
constexpr std::size_t FRIENDS = 4; // among the tabs of the player's own window
constexpr const char* WRITE = "style_button_user_message";

struct Talker : PlayedProgram {
    Talker() {
        tap("Local");
        waitFor([this] { return firstSeen<controls::NotificationButton>(stage()) != nullptr; });
        closeWindows();
        player().balances[5] = 100; // messages
    }
    template <class T>
    T& only() {
        T* found = nullptr;
        if (!waitFor([&] { return (found = find<T>([](const T&) { return true; })) != nullptr; }))
            throw failure(std::string("No ") + typeid(T).name());
        return *found;
    }
    // The conversation that shows, as the player reads it.
    const server::Player& partner() {
        const auto view = firstSeen<chat::PrivateChatView>(stage());
        if (!view || view->topics().selectedIndex() < 0) throw failure("No conversation shows");
        const auto topic = view->topics().selectedItem().get<Ref<chat::PrivateTopic>>();
        return *server->world.playerByGlobalId(std::string(topic->globalUserId()));
    }
    Lines shown() {
        Lines texts;
        const auto& all = *firstSeen<chat::PrivateChatView>(stage())->messages().messages();
        for (std::size_t i = 0; i < all.length(); ++i)
            texts.emplace_back(all.at(i)->message());
        return texts;
    }
    Lines said(const server::Player& other) {
        Lines texts;
        for (const auto& message : server->chat->saidBetween(player(), other))
            texts.emplace_back(message.message);
        return texts;
    }
    // Writes to whom he has been led, who answers. Leaves the inbox after that.
    const server::Player& talk(const std::string& place) {
        auto& field = only<chat::InputComponent>();
        const server::Player& other = partner();
        const std::size_t before = said(other).size();
        tap(only<TextInput>());
        type("Hello from the " + place + " :)");
        pressKey(SDLK_RETURN);
        EXPECT_TRUE(waitFor([&] { return said(other).size() >= before + 2 && shown() == said(other); }))
            << place << ": " << testing::PrintToString(shown());
        EXPECT_EQ(field.text(), "");
        savePicture("private-" + place);
        pressKey(SDLK_ESCAPE);
        return other;
    }
    // Of somebody else.
    profile::Avatar& neighbour() {
        profile::Avatar* face = nullptr;
        const auto isAnother = [&](profile::Avatar& one) {
            return one.data() && one.data()->globalUserId() != player().globalUserId;
        };
        if (!waitFor([&] { return (face = find<profile::Avatar>(isAnother)) != nullptr; }))
            throw failure("Nobody is here");
        return *face;
    }
};

TEST(PrivateChat, isOpenedFromWhereverAPlayerShows) {
    Talker game;
    game.tap("button_top_triggered");
    game.only<profile::TopViewListItemRenderer>();
    game.tap(WRITE);
    const server::Player& first = game.talk("ranking");

    game.tap(game.neighbour());
    game.tap(WRITE);
    game.talk("profile");
    game.pressKey(SDLK_ESCAPE);
    game.pressKey(SDLK_ESCAPE);

    game.server->chat->whisper(*game.server->world.playerByGlobalId(first.globalUserId), game.player(),
                               "Still there?");
    game.pass(1);
    game.tap(game.only<controls::NotificationButton>());
    game.tap("notifications.privateMessage.caption");
    EXPECT_EQ(&game.talk("inbox"), &first);

    game.tap(game.only<controls::NotificationButton>());
    game.tap("notifications.askForFriendship.yesBtn");
    EXPECT_TRUE(game.waitFor([&] { return !game.player().friends.empty(); }));
    game.pressKey(SDLK_ESCAPE);
    game.tap(game.only<profile::Avatar>());
    game.tap(*game.all<ToggleButton>(game.only<popup::PopupTabPanel>()).at(FRIENDS));
    game.tap(WRITE);
    EXPECT_TRUE(game.player().friends.contains(game.talk("friends").globalUserId));
    game.pressKey(SDLK_ESCAPE);

    game.tap(keys::PLAY_NOW);
    game.tap(keys::BUY_IN);
    game.awaitTurn();
    game.pointAt(game.neighbour());
    game.tap(WRITE);
    game.talk("table");
    EXPECT_EQ(game.errors, Lines());
}

TEST(PrivateChat, isOpenedFromThePreviewOfATable) {
    const Flavour flavour(3);
    Talker game;
    game.pointAt(game.neighbour());
    game.tap(WRITE);
    game.talk("preview");
    EXPECT_EQ(game.errors, Lines());
}

} // namespace
