#include <gtest/gtest.h>

#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "chat/TopicMessages.h"
#include "support/TestPlayer.h"

using namespace poker;

namespace {

TEST(Chat, bansEndAndListsBelongToTheirPlayer) {
    TestPlayer test;
    const auto own = test.get<chat::ChatUserService>();
    const auto blackList = test.get<chat::ChatBlackListService>();
    test.chat.push(3, R"({"banDate":"2099-01-01T00:00:00Z","banReason":"spam"})"); // the answer tells of it
    own->getChatUser();
    test.chat.answer(R"({"globalUserId":"somebody"})");
    test.loop.settle();
    EXPECT_EQ(own->myUserChatModel()->globalUserId(), "me");
    EXPECT_TRUE(own->maySend());
    own->addViolationsUserListener();
    EXPECT_TRUE(own->maySend());
    test.chat.push(3, R"({"banDate":"2099-01-01T00:00:00Z","banReason":"spam"})");
    EXPECT_FALSE(own->maySend());
    EXPECT_EQ(test.prompts->shown.size(), 2u);
    test.chat.push(3, R"({"banDate":"2017-01-01T00:00:00Z","banReason":"spam"})");
    EXPECT_TRUE(own->maySend());
    EXPECT_FALSE(own->myUserChatModel()->isBanned());

    blackList->getBanReasons();
    test.chat.answer(R"({"banReasons":{"1":"b","2":"video","3":"a","4":"C"}})");
    blackList->getUserBlackList(false);
    test.chat.answer(R"({"users":[{"globalUserId":"x","nickName":"X"},{"globalUserId":""}]})");
    test.loop.settle();
    EXPECT_EQ(blackList->banReasons(), (std::vector<Text>{"b", "a", "C"}));
    EXPECT_TRUE(blackList->getUserById("x"));
    blackList->empty();
    EXPECT_FALSE(blackList->getUserById("x"));

    chat::TopicMessages topic;
    for (const char* id : {"1", "2", "3"})
        topic.addNewMessage(make<chat::ChatMessageModel>(
            chat::ChatMessageContract{.id = id,
                                      .message = "hi",
                                      .timestamp = "",
                                      .sender = player::UserBasicContract{id, id},
                                      .receiver = {}}));
    EXPECT_THROW(topic.addNewMessage(topic.messages()[0]), Error);
    topic.deleteMessages({"2", "9"}, "deleted");
    EXPECT_EQ(topic.messages()[1]->message(), "deleted");
    topic.deleteMessagesBySender("1");
    EXPECT_EQ(topic.unreadMessageCount(), 2u);
}

} // namespace
