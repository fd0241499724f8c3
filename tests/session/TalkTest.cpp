#include "Chat.h"
#include "chat/BoardChatUsersService.h"
#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"
#include "support/TestFlows.h"

using namespace poker;

namespace {

using Talk = TestFlows;

TEST_F(Talk, goesOnAfterALostConnectionAndAtTheNextTable) {
    const auto table = session.get<chat::GameChatService>();
    const auto chats = session.get<chat::PrivateChatService>();
    server::Player& anna = stranger();
    const auto has = [&](const std::string& text) {
        return std::ranges::any_of(table->topic().messages(),
                                   [&](const auto& line) { return line->message() == text; });
    };
    // The broker takes its time to let him listen: he greets until he hears himself.
    int greetings = 0;
    const auto isHeard = [&](const std::string& text) {
        return soon([&] {
            if (session.server->requests["sendBoardMessage"] == greetings && ++greetings)
                table->sendMessage(text);
            return has(text);
        });
    };
    ASSERT_TRUE(enterTable(1));
    ASSERT_TRUE(isHeard("hello"));
    session.server->chat->whisper(anna, *me, "one");
    ASSERT_TRUE(soon([&] { return chats->unreadMessageCount() == 1; }));

    ASSERT_TRUE(reconnect());
    EXPECT_FALSE(has("hello"));
    EXPECT_TRUE(isHeard("back"));
    session.server->chat->whisper(anna, *me, "two");
    ASSERT_TRUE(soon([&] { return !chats->topics().empty(); }));
    const Ref<chat::PrivateTopic> topic = chats->topics()[0];
    chats->getMessages(topic);
    ASSERT_TRUE(soon([&] { return topic->messages().size() == 2; }));
    EXPECT_EQ(topic->messages()[0]->message(), "one");

    ASSERT_TRUE(enterTable(19));
    EXPECT_FALSE(has("back"));
    EXPECT_TRUE(isHeard("hello"));
    bool isLoaded = false;
    session.get<chat::BoardChatUsersService>()->loadBoardUsers().then(unowned([&] { isLoaded = true; }));
    EXPECT_TRUE(soon([&] { return isLoaded; }));
}

} // namespace
