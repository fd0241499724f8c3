/*
 * Plays the chat at a table and in private against the test server, with the server's control
 * orders speaking for the other side. Lines travel through a broker, so the tests poll for their
 * arrival instead of expecting them after a call. A reconnect empties the client's topics, which
 * is why lines() and the topic are looked up anew each time and not kept.
 */
#include "chat/BoardChatUsersService.h"
#include "chat/ChatMessageModel.h"
#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"
#include "chat/PrivateTopic.h"
#include "chat/UserChatModel.h"
#include "operations/Operations.h"
#include "player/user/UserService.h"
#include "support/TestFlows.h"
#include "support/TestWindow.h"
#include "tables/Dealer.h"

using namespace poker;
using namespace poker::chat;

namespace {

struct ChatTest : TestFlows {
    void order(std::map<std::string, std::string> query) {
        steerChat(*session.server, {.path = "/control", .query = std::move(query)});
    }
    PrivateChatService& conversations() { return *session.get<PrivateChatService>(); }
    const TopicMessages::Messages& lines() { return session.get<GameChatService>()->topic().messages(); }
    bool has(const std::string& text) {
        return std::ranges::any_of(lines(), [&](const auto& line) { return line->message() == text; });
    }
    // The broker takes its time to let him listen: he says it until he hears himself.
    bool isHeard(const std::string& text) {
        return soon([&] {
            // Runs on each poll, but sends again only once the server has counted the previous
            // attempt. At first both counts are 0, so said becomes 1 and one message goes out; the
            // next waits until the server's count is 1 too. Because said isn't reset between
            // calls, messages sent to the board by other means would upset the comparison.
            if (session.server->requests["sendBoardMessage"] == said && ++said)
                session.get<GameChatService>()->sendMessage(text);
            return has(text);
        });
    }
    int said = 0;
};

TEST_F(ChatTest, ATableAnswersAndItsLinesAreDeleted) {
    ASSERT_TRUE(enterTable(1));
    ASSERT_TRUE(isHeard("Hello"));
    EXPECT_TRUE(until([&] {
        return std::ranges::any_of(lines(), [&](const auto& line) {
            return line->receiver() && line->receiver()->globalUserId == me->globalUserId;
        });
    }));
    order({{"do", "delete"}, {"player", me->globalUserId}});
    EXPECT_TRUE(soon(
        [&] { return std::ranges::any_of(lines(), [](const auto& line) { return line->isDeleted(); }); }));

    BoardChatUsersService& users = *session.get<BoardChatUsersService>();
    bool isLoaded = false;
    users.loadBoardUsers().then(unowned([&] { isLoaded = true; }));
    ASSERT_TRUE(soon([&] { return isLoaded; }));
    ASSERT_FALSE(users.boardChatUsers().empty()) << "those who sit there";
    server::Dealer& dealer = session.server->tables->byId(1);
    // Copied before he leaves, as the entry it comes from may vanish from the list.
    const Text leaver = users.boardChatUsers()[0]->globalUserId();
    dealer.leave(*session.server->world.playerByGlobalId(leaver));
    EXPECT_TRUE(until([&] {
        return users.boardChatUsers().empty() || users.boardChatUsers()[0]->globalUserId() != leaver;
    }));
}

TEST_F(ChatTest, ATableTalksOnAfterALostConnectionAndSoDoesTheNext) {
    ASSERT_TRUE(enterTable(1));
    ASSERT_TRUE(isHeard("Hello"));
    ASSERT_TRUE(reconnect());
    EXPECT_FALSE(has("Hello"));
    EXPECT_TRUE(isHeard("Back"));
    ASSERT_TRUE(enterTable(19));
    EXPECT_FALSE(has("Back"));
    EXPECT_TRUE(isHeard("Hello"));
}

TEST_F(ChatTest, AConversationGoesOnAfterALostConnection) {
    // Takes the place of the market window and records its openings. It is set up before the first
    // message, so that an opening too early would be noticed as well.
    TestWindow<popup::MarketOpening> market{session};
    server::Player& other = stranger();
    const auto user = session.get<player::UserService>()->getOrCreateUserBaseModel(other.globalUserId);
    // Yields null while there is no conversation, as right after the reconnect below.
    const auto topic = [&] { return conversations().getTopicByReceiverGlobalId(other.globalUserId); };
    const double balance = me->balances[5];
    ASSERT_TRUE(conversations().sendPrivateMessage("Hello", *conversations().createNewTopic(user)->user));
    ASSERT_TRUE(until([&] { return topic()->messages().size() == 2; })) << "he answers";
    EXPECT_EQ(me->balances[5], balance - 1);
    EXPECT_TRUE(market.openings.empty());
    // A private message costs one unit of this balance. With none left the text isn't delivered,
    // and the market opens instead.
    me->balances[5] = 0;
    conversations().sendPrivateMessage("Are you sure?", *topic()->user);
    EXPECT_TRUE(soon([&] { return market.openings.size() == 1; }));

    ASSERT_TRUE(reconnect());
    EXPECT_FALSE(topic());
    order({{"do", "whisper"},
           {"player", other.globalUserId},
           {"to", me->globalUserId},
           {"text", "Still there?"}});
    ASSERT_TRUE(soon([&] { return topic() != nullptr; }));
    conversations().getMessages(topic());
    // The three are "Hello", his answer and "Still there?". The message that couldn't be paid for
    // isn't among them.
    EXPECT_TRUE(soon([&] { return topic()->messages().size() == 3; }));
    order({{"do", "delete"}, {"player", other.globalUserId}, {"text", "Still"}});
    EXPECT_TRUE(soon([&] { return topic()->messages()[2]->isDeleted(); }));
}

} // namespace
