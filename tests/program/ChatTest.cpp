#include <gtest/gtest.h>

#include "Chat.h"
#include "chat/view/ChatContentPopup.h"
#include "chat/view/ChatMessageRow.h"
#include "chat/view/ChatView.h"
#include "chat/view/PrivateChatRows.h"
#include "chat/view/PrivateChatView.h"
#include "connection/ServerEvent.h"
#include "controls/Buttons.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "kit/PickerList.h"
#include "kit/TextInput.h"
#include "kit/ToggleButton.h"
#include "popup/frame/PopupTabPanel.h"
#include "profile/Avatar.h"
#include "profile/tops/PopupTopView.h"
#include "support/Company.h"
#include "support/Flavour.h"
#include "support/PlayedProgram.h"

using namespace poker;

namespace {

using Lines = std::vector<std::string>;
constexpr std::size_t FRIENDS = 4; // among the tabs of the player's own window
constexpr const char* WRITE = "style_button_user_message";

// The conversation that shows, as the player reads it.
Lines shown(PlayedProgram& game) {
    Lines texts;
    const auto& all = *firstSeen<chat::PrivateChatView>(game.stage())->messages().messages();
    for (std::size_t i = 0; i < all.length(); ++i)
        texts.emplace_back(all.at(i)->message());
    return texts;
}
void write(PlayedProgram& game, const std::string& text) {
    game.tap(game.await<TextInput>());
    game.type(text);
    game.pressKey(SDLK_RETURN);
}

struct Talker : PlayedProgram {
    Talker() {
        signIn();
        player().balances[5] = 100; // messages
    }
    const server::Player& partner() {
        const auto view = firstSeen<chat::PrivateChatView>(stage());
        if (!view || view->topics().selectedIndex() < 0) throw failure("No conversation shows");
        const auto topic = view->topics().selectedItem().get<Ref<chat::PrivateTopic>>();
        return *server->world.playerByGlobalId(std::string(topic->globalUserId()));
    }
    Lines said(const server::Player& other) {
        Lines texts;
        for (const auto& message : server->chat->saidBetween(player(), other))
            texts.emplace_back(message.message);
        return texts;
    }
    // Writes to whom he has been led, who answers. Leaves the inbox after that.
    const server::Player& talk(const std::string& place) {
        auto& field = await<chat::InputComponent>();
        const server::Player& other = partner();
        const std::size_t before = said(other).size();
        write(*this, "Hello from the " + place + " :)");
        EXPECT_TRUE(waitFor([&] { return said(other).size() >= before + 2 && shown(*this) == said(other); }))
            << place << ": " << testing::PrintToString(shown(*this));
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
    game.await<profile::TopViewListItemRenderer>();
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
    game.tap(game.await<controls::NotificationButton>());
    game.tap("notifications.privateMessage.caption");
    EXPECT_EQ(&game.talk("inbox"), &first);

    game.tap(game.await<controls::NotificationButton>());
    game.tap("notifications.askForFriendship.yesBtn");
    EXPECT_TRUE(game.waitFor([&] { return !game.player().friends.empty(); }));
    game.pressKey(SDLK_ESCAPE);
    game.tap(game.await<profile::Avatar>());
    game.openPage(FRIENDS);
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

std::string obey(PlayedProgram& game, const std::string& order) {
    if (order == "open") {
        game.tap(game.await<controls::NotificationButton>());
        game.tap("notifications.privateMessage.caption");
    } else if (order == "go to a table") {
        game.pressKey(SDLK_ESCAPE);
        game.tap(keys::PLAY_NOW);
        game.tap(keys::BUY_IN);
        game.await(keys::DRAWER);
    } else if (order != "look") {
        write(game, order);
    }
    game.waitFor([&] { return firstSeen<chat::PrivateChatView>(game.stage()) != nullptr; }, 5);
    return firstSeen<chat::PrivateChatView>(game.stage()) ? testing::PrintToString(shown(game)) : "no inbox";
}

TEST(PrivateChat, twoPeopleGoOnAtTheirTables) {
    Company company(obey);
    const Guest& anna = company.guests[0];
    const Guest& ben = company.guests[1];
    Lines said;
    // Both see the same, who has written and who reads.
    const auto expectSeen = [&](const std::string& line) {
        said.push_back(line);
        for (const Guest* one : {&anna, &ben}) {
            std::string seen;
            company.waitFor(
                [&] { return (seen = company.tell(*one, "look")) == testing::PrintToString(said); }, 10);
            EXPECT_EQ(seen, testing::PrintToString(said));
        }
    };
    for (const Guest* one : {&anna, &ben})
        one->player->balances[5] = 100;
    said.emplace_back("Hi Anna");
    company.server->chat->whisper(*ben.player, *anna.player, said[0]); // from another device
    company.tell(anna, "open");
    company.tell(anna, "Hi Ben");
    company.tell(ben, "open");
    expectSeen("Hi Ben");
    company.tell(ben, "See you at a table");
    expectSeen("See you at a table");

    company.tell(anna, "go to a table");
    company.tell(ben, "I'm coming");
    company.tell(anna, "open");
    expectSeen("I'm coming");
    company.tell(ben, "go to a table");
    company.tell(anna, "Good luck :)");
    company.tell(ben, "open");
    expectSeen("Good luck :)");
    for (const std::string& errors : company.tellAll("errors"))
        EXPECT_EQ(errors, "errors: ");
}

TEST(PrivateChat, whoHasNoMessagesLeftBuysSome) {
    Talker game;
    game.player().balances[5] = 0;
    game.server->tables->tellAccount(game.player(), 5);
    game.tap("button_top_triggered");
    game.tap(WRITE);
    game.await<chat::InputComponent>();
    const server::Player& other = game.partner();
    write(game, "Hello");
    game.await("view.chat.noEnvelopes", 5);
    game.pass(1);
    game.savePicture("no-envelopes");
    game.tap("theme_style_name_button_action_green"); // of the market
    EXPECT_TRUE(game.waitFor([&] { return game.player().balances[5] > 0; }));
    EXPECT_EQ(game.said(other), Lines());
    game.pressKey(SDLK_ESCAPE);
    EXPECT_EQ(game.await<chat::InputComponent>().text(), "Hello");
    game.tap("theme_style_name_chat_button_send");
    EXPECT_TRUE(game.waitFor([&] { return game.said(other) == Lines{"Hello"}; }));
    game.talk("market");
    EXPECT_EQ(game.errors, Lines());
}

TEST(PrivateChat, textsOutliveALostConnectionButNotTheSignInPage) {
    Talker game;
    const auto open = [&]() -> chat::InputComponent& {
        game.tap("button_top_triggered");
        game.tap(WRITE);
        return game.await<chat::InputComponent>();
    };
    const auto bus = game.get<EventDispatcher>();
    int returns = 0;
    const auto count =
        bus->listen(foundation::ApplicationEvent::RECONNECT_COMPLETE, unowned([&] { ++returns; }));
    const auto loseConnection = [&] {
        const int before = returns;
        bus->raise(connection::ServerEvent::INVALID_SESSION);
        EXPECT_TRUE(game.waitFor([&] { return returns > before; }));
        game.pass(2); // the server tells again what may not have been heard
    };
    open();
    server::Player& other = *game.server->world.playerByGlobalId(game.partner().globalUserId);
    const auto hasHeard = [&](const std::string& text) { return std::ranges::count(game.said(other), text); };
    game.server->control(
        {.path = "/control", .query = {{"method", "sendPrivateMessage"}, {"do", "drop"}, {"times", "-1"}}});
    for (const char* text : {"One", "Two", "Three"})
        write(game, text);
    loseConnection();
    game.server->clearScripts();
    chat::InputComponent& field = open();
    EXPECT_EQ(field.text(), "One");
    game.savePicture("unsent");
    game.tap("theme_style_name_chat_button_send");
    EXPECT_TRUE(game.waitFor([&] { return hasHeard("One") == 1; }));
    EXPECT_EQ(field.text(), "Two");
    game.server->chat->whisper(game.player(), other, "Two"); // after all
    EXPECT_TRUE(game.waitFor([&] { return field.text() == "Three"; }));
    field.clear();

    write(game, "On its way");
    loseConnection();
    EXPECT_EQ(open().text(), hasHeard("On its way") ? "" : "On its way");
    game.await<chat::InputComponent>().clear();
    game.tap(game.await<TextInput>());
    game.type("Begun");
    game.closeWindows();
    EXPECT_EQ(open().text(), "Begun");
    game.closeWindows();
    game.tap("view.bottomLobby.settings");
    game.tap("popups.settings.account.logout");
    game.signIn();
    EXPECT_EQ(open().text(), "");
    EXPECT_EQ(game.errors, Lines());
}

// At a table, with those who sit there.
struct Neighbour : Talker {
    Neighbour() {
        tap(keys::PLAY_NOW);
        tap(keys::BUY_IN);
        await(keys::DRAWER);
        tap(await<controls::NotificationButton>());
        openPage(1);
        await<chat::ChatView>();
    }
    std::vector<chat::ChatMessageContract> saidHere() { return server->chat->saidAt(table()->kind.id); }
    // The newest line of somebody else.
    chat::ChatViewListItemRenderer* line() {
        chat::ChatViewListItemRenderer* newest = nullptr;
        find<chat::ChatViewListItemRenderer>([&](auto& row) {
            const auto from = row.item()->sender().globalUserId;
            if (from != player().globalUserId && (!newest || row.item()->id() > newest->item()->id()))
                newest = &row;
            return false;
        });
        return newest;
    }
    // Does this with it. Returns whose it is.
    player::UserBasicContract act(const char* what) {
        pass(1); // the list comes to rest
        if (!waitFor([this] { return line(); })) throw failure("Nobody says anything");
        const Ref<chat::ChatMessageModel> message = line()->item();
        tap(*line());
        tap(what);
        text = message->message();
        return message->sender();
    }
    std::string text; // of the line
};

TEST(TableChat, isForTalkingAndForKeepingOthersOff) {
    Neighbour game;
    const auto isAnswered = [&] {
        return game.waitFor([&] {
            const auto all = game.saidHere();
            return !all.empty() && all.back().receiver &&
                   all.back().receiver->globalUserId == game.player().globalUserId && game.line();
        });
    };
    write(game, "Hello");
    EXPECT_TRUE(isAnswered());
    const player::UserBasicContract other = game.act("send_message_triggered");
    game.tap("theme_style_name_button_smile_panel");
    game.tap(*game.all<Button>(game.await<chat::SmilePanelView>()).at(0));
    game.savePicture("table-chat");
    game.tap("theme_style_name_chat_button_send");
    const auto isSent = [&] {
        const auto all = game.saidHere();
        return std::ranges::any_of(all, [&](const auto& line) {
            return line.message == ":)" && line.receiver && line.receiver->globalUserId == other.globalUserId;
        });
    };
    EXPECT_TRUE(game.waitFor(isSent, 10));

    game.act("copy_message_triggered");
    EXPECT_EQ(SDL_GetClipboardText(), game.text);
    game.act("claim_triggered");
    game.tap(game.await<PickerList>());
    game.tap("view.chat.reasonsViolation.spam");
    game.tap("popups.chatClaim.claimButton");
    EXPECT_TRUE(game.waitFor([&] { return game.server->requests["claimMessage"] == 1; }, 10));

    game.moderate("chat", {{"do", "warn"}, {"reason", "spam"}});
    game.await("view.chat.warningTitle", 5);
    game.moderate("chat", {{"do", "ban"}, {"reason", "spam"}, {"minutes", "0.5"}});
    game.await("view.chat.banTitle", 5);
    const int sent = game.server->requests["sendBoardMessage"];
    write(game, "Why?");
    game.pass(30);
    EXPECT_EQ(game.server->requests["sendBoardMessage"], sent);
    game.tap("theme_style_name_chat_button_send");
    EXPECT_TRUE(game.waitFor([&] { return game.server->requests["sendBoardMessage"] == sent + 1; }, 10));

    const Text unwanted = game.act("add_to_black_list_triggered").globalUserId;
    game.tap("theme_style_name_button_action_green");
    EXPECT_TRUE(game.waitFor([&] { return game.player().blackList.contains(unwanted); }, 10));
    EXPECT_TRUE(!game.line() || game.line()->item()->sender().globalUserId != unwanted);
    game.pressKey(SDLK_ESCAPE);
    game.pressKey(SDLK_ESCAPE); // opens the drawer
    game.pass(1);
    game.tap("view.gameSidePanel.exit");
    EXPECT_TRUE(game.waitFor([&] { return !game.get<game::CurrentGame>()->get(); }));
    game.closeWindows();
    game.tap(game.await<profile::Avatar>());
    game.openPage(game.all<ToggleButton>(game.await<popup::PopupTabPanel>()).size() - 1);
    game.tap("popups.userProfilePopup.blackList.removeButton");
    EXPECT_TRUE(game.waitFor([&] { return game.player().blackList.empty(); }, 10));
    EXPECT_EQ(game.errors, Lines());
}

// Whatever lies over the chat ends with the connection.
TEST(TableChat, leavesNothingOverATableThatComesBack) {
    Neighbour game;
    const auto lose = [&](const std::string& what) {
        game.pass(1);
        const auto table = game.get<game::CurrentGame>();
        const Ref<game::PokerGameModel> lost = table->get();
        game.get<EventDispatcher>()->raise(connection::ServerEvent::INVALID_SESSION);
        game.savePicture("lost-with-" + what);
        EXPECT_TRUE(game.waitFor([&] { return table->get() && table->get() != lost; }));
        game.await(keys::DRAWER);
        EXPECT_TRUE(game.all<chat::ChatContentPopup>(game.stage()).empty()) << what;
        EXPECT_TRUE(game.all<chat::ChatBoardUsersListPopupContent>(game.stage()).empty()) << what;
        game.tap(game.await<controls::NotificationButton>());
        game.openPage(1);
        game.await<chat::ChatView>();
    };
    game.tap("theme_style_name_button_smile_panel");
    lose("smiles");
    game.tap("theme_style_name_button_chat_private");
    lose("people");
    write(game, "Hello");
    game.waitFor([&] { return game.line(); });
    game.pass(1);
    game.tap(*game.line());
    lose("callout");
    write(game, "Hello");
    game.act("claim_triggered");
    lose("complaint");
    EXPECT_EQ(game.errors, Lines());
}

} // namespace
