/*
 * Feeds raw chat messages to a table's chat through a fake channel and checks what the services
 * then hold, which requests went out and which prompts were shown. The fixture enters table 7
 * before each test, so a test about another table has to enter that one itself. Text lines travel
 * on the table's own topic, while deletions and people coming or going are pushed without one.
 * Answers to requests are given by hand, which lets a test hold one back, refuse it or move the
 * clock past it.
 */
#include <gtest/gtest.h>

#include "chat/BoardChatUsersService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatEvent.h"
#include "chat/GameChatService.h"
#include "player/user/UserService.h"
#include "support/ChatLine.h"
#include "support/TestPlayer.h"

namespace poker::chat {
namespace {

struct TableChat : testing::Test, TestPlayer {
    TableChat() { enter(7); }
    // After this the topic chat_board_<tableId> is subscribed. A line pushed to another topic
    // would not belong to the open table.
    void enter(int tableId) {
        table->init(tableId);
        table->subscribe(tableId);
    }
    void say(const char* who, const char* id, int tableId = 7) {
        chat.push(2, chatLine(id, "hi", who), "chat_board_" + std::to_string(tableId));
    }
    // Reduces the users to their ids, in the service's order, so a whole list can be compared at
    // once.
    std::vector<std::string> present() {
        std::vector<std::string> ids;
        for (const auto& user : users->boardChatUsers())
            ids.push_back(user->globalUserId());
        return ids;
    }
    using Ids = std::vector<std::string>;

    Ref<GameChatService> table = get<GameChatService>();
    Ref<BoardChatUsersService> users = get<BoardChatUsersService>();
};

TEST_F(TableChat, eachLineShowsOnceUntilItsWriterIsOnTheBlackListOrTheTableIsLeft) {
    EXPECT_EQ(chat.topics, Ids{"chat_board_7"});
    std::size_t marked = 0;
    // The count is read inside the callback, so it shows what a listener sees at the moment of the
    // signal, not what is true later.
    table->unreadChanged.add(unowned([&] { marked = table->unreadMessageCount(); }));
    say("anna", "1");
    say("anna", "1");
    say("bob", "2");
    // An object without fields and a text that isn't JSON are passed over. With the repeated id
    // "1" dropped as well, five pushes leave two unread lines.
    chat.push(2, "{}", "chat_board_7");
    chat.push(2, "[", "chat_board_7");
    EXPECT_EQ(marked, 2U);
    // Deleting marks the line and leaves it in the list: the number 1 finds the line with id "1",
    // and "9", which fits no line, does no harm.
    chat.push(9, R"({"messages":[1,"9"]})");
    EXPECT_TRUE(table->topic().messages().at(0)->isDeleted());

    const auto anna = get<player::UserService>()->getOrCreateUserChatModelByContract(
        player::UserBasicContract{"anna", "Anna"});
    get<ChatBlackListService>()->addUserToBlackList(anna);
    EXPECT_EQ(marked, 1U) << "the mark follows once the lines are gone";
    // The blacklist works in both directions of time: it took anna's earlier line out, and this
    // later one doesn't get in. Only bob's remains.
    say("anna", "3");
    EXPECT_EQ(table->topic().messages().size(), 1U);

    table->unSubscribe(5); // the lobby has only shown it
    // Leaving a table other than the open one changes nothing. Leaving table 7 below drops its
    // lines, its topic and the unread mark.
    EXPECT_EQ(table->unreadMessageCount(), 1U);
    table->unSubscribe(7);
    say("bob", "4");
    EXPECT_EQ(table->unreadMessageCount(), 0U);
    EXPECT_EQ(marked, 0U) << "a mark that nobody could read away";
    EXPECT_TRUE(chat.topics.empty());
}

TEST_F(TableChat, aLineIsSentTwiceAtMostAndTheFailureIsTold) {
    // A text of nothing but white space is refused before a request is made.
    EXPECT_FALSE(table->sendMessage(" \n"));
    const int before = chat.questions;
    // Spaces at the ends are cut, those inside stay: " hi  there " goes out as "hi  there".
    EXPECT_TRUE(table->sendMessage(" hi  there ", player::UserBasicContract{"anna", "Anna"}));
    EXPECT_EQ(chat.asked,
              R"(sendBoardMessage {"receiverGlobalId":"anna","message":"hi  there","boardId":7})");
    // With neither an answer nor the line itself seen by now, it is sent a second time, hence
    // before + 2.
    advance(10'500);
    EXPECT_EQ(chat.questions, before + 2);
    chat.answer("");
    advance(30'000);
    EXPECT_TRUE(prompts->shown.empty()) << "the second try has worked";

    table->sendMessage("hi");
    EXPECT_EQ(chat.asked, R"(sendBoardMessage {"receiverGlobalId":null,"message":"hi","boardId":7})");
    // The first refusal leads to a quiet second try, and only the second refusal brings up a
    // prompt. Two lines with two tries each make before + 4.
    chat.answer("", "error");
    EXPECT_TRUE(prompts->shown.empty());
    chat.answer("", "error");
    EXPECT_EQ(prompts->shown.size(), 1U);
    EXPECT_EQ(chat.questions, before + 4);
}

TEST_F(TableChat, aLineThatShowsIsNeitherSentAgainNorCalledLost) {
    const int before = chat.questions;
    const auto send = [&](const char* shownFor) {
        prompts->shown.clear();
        table->sendMessage("hi");
        // The number of questions so far serves as the id, so the second round's line isn't
        // dropped as a repeat of the first.
        say(shownFor, std::to_string(chat.questions).c_str());
        advance(20'500);
    };
    // The player's own line coming back on the topic counts as delivery even though the request is
    // not answered: one question and no prompt.
    send("me");
    EXPECT_EQ(chat.questions, before + 1);
    EXPECT_TRUE(prompts->shown.empty());
    // The same text from anna proves nothing about the player's line, so both tries are used up: 1
    // + 2 makes before + 3.
    send("anna");
    EXPECT_EQ(chat.questions, before + 3);
    EXPECT_EQ(prompts->shown.size(), 1U) << "somebody else has said the same";
}

TEST_F(TableChat, whoIsThereBelongsToTheOpenTable) {
    const auto join = [&](int activity, const std::string& who) {
        chat.push(6, R"({"activity":)" + std::to_string(activity) + R"(,"user":{"globalUserId":")" + who +
                         R"(","nickName":"N","role":1}})");
    };
    int events = 0;
    bus().listen(ChatEvent::ON_BOARD_USER_JOIN, unowned([&] { ++events; }));
    bus().listen(ChatEvent::ON_BOARD_USER_LEAVE, unowned([&] { ++events; }));
    // Comes before a list was loaded, so it raises no event. The counter is still 0 when it is
    // checked further down.
    join(1, "early");
    users->loadBoardUsers();
    // Cleaning while the request is under way must make its answer void. Otherwise "old" would
    // turn up in a list that was already given up, and "late" would be added to it.
    users->clean(); // before the answer
    chat.answer(R"({"users":[{"globalUserId":"old"}]})");
    loop.settle();
    join(1, "late");
    EXPECT_EQ(present(), Ids{});
    bool hasFailed = false;
    users->loadBoardUsers().otherwise(unowned([&] { hasFailed = true; }));
    loop.settle();
    EXPECT_TRUE(hasFailed) << "no table is open";

    enter(8);
    users->loadBoardUsers();
    EXPECT_EQ(chat.asked, R"(getBoardUsers {"boardId":8})");
    // The player's own id and the empty id are left out, so one of three users remains.
    chat.answer(R"({"users":[{"globalUserId":"anna"},{"globalUserId":"me"},{"globalUserId":""}]})");
    loop.settle();
    EXPECT_EQ(present(), Ids{"anna"});
    // None of these four may raise an event: anna is there already, activity 3 is neither joining
    // nor leaving, "nobody" can't leave, and the last push has no content.
    join(1, "anna");
    join(3, "anna");
    join(2, "nobody");
    chat.push(6, "{}");
    EXPECT_EQ(events, 0);
    join(1, "bob");
    join(2, "anna");
    EXPECT_EQ(events, 2);
    EXPECT_EQ(present(), Ids{"bob"});
    EXPECT_EQ(users->boardChatUsers().at(0)->role, ChatRole::MODERATOR_ROLE);
    table->unSubscribe(8);
    // Entering a table doesn't load its users. Until that is asked for, carl's arrival is not
    // recorded, and bob from table 8 is gone.
    enter(9);
    join(1, "carl");
    EXPECT_EQ(present(), Ids{});
}

} // namespace
} // namespace poker::chat
