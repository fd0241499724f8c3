#include <gtest/gtest.h>

#include <climits>

#include "chat/BoardChatUsersService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatEvent.h"
#include "chat/GameChatService.h"
#include "chat/NotificationPrivateMessage.h"
#include "chat/PrivateChatService.h"
#include "player/user/UserService.h"
#include "support/ChatLine.h"
#include "support/TestPlayer.h"
#include "support/TestWindow.h"

namespace poker::chat {
namespace {

using Ids = std::vector<std::string>;

std::string line(const std::string& id, const std::string& from = "anna", const std::string& to = "me") {
    return chatLine(id, id, from, to);
}

struct PrivateChat : testing::Test, TestPlayer {
    PrivateChat() { chats->subscribeOn(); }
    ~PrivateChat() override { advance(120'000); } // questions that nobody answers end by then
    void hear(const std::string& id, const std::string& from = "anna", const std::string& to = "me") {
        server.push(37, line(id, from, to));
    }
    Ref<PrivateTopic> with(const char* who) { return chats->getTopicByReceiverGlobalId(who); }
    Ids lines(const char* who) {
        Ids ids;
        for (const auto& message : with(who)->messages())
            ids.push_back(message->id());
        return ids;
    }
    Ids partners() {
        Ids ids;
        for (const auto& topic : chats->topics())
            ids.push_back(topic->globalUserId());
        return ids;
    }
    Ref<player::UserBaseModel> somebody(const char* who) {
        return get<player::UserService>()->getOrCreateUserBaseModel(who);
    }
    // His picture comes, which a notice waits for.
    void showAvatar() {
        server.answer(R"({"globalUserId":"anna","nickName":"Anna"})");
        loop.settle();
    }

    Ref<PrivateChatService> chats = get<PrivateChatService>();
    TestWindow<popup::MarketOpening> market{*this};
    TestWindow<popup::InboxOpening> inbox{*this};
};

TEST_F(PrivateChat, linesFindTheirConversation) {
    hear("1", "bob");
    hear("1", "bob");
    hear("2", "me", "anna");
    for (const char* bad : {"{}", "[", R"({"id":"3","sender":{"globalUserId":"me"}})"})
        server.push(37, bad);
    EXPECT_EQ(partners(), (Ids{"anna", "bob"}));
    EXPECT_EQ(chats->unreadMessageCount(), 2U);

    chats->getPrivateUsers();
    chats->getPrivateUsers();
    chat.answer(R"({"users":[{"globalUserId":"carl","online":true},{"globalUserId":"bob"},
        {"globalUserId":"me"},{"globalUserId":""},{"globalUserId":"dora"}]})");
    loop.settle();
    EXPECT_EQ(partners(), (Ids{"anna", "bob", "carl", "dora"}));
    chat.push(16, R"({"activity":1,"user":{"globalUserId":"carl"}})");
    EXPECT_TRUE(with("carl")->user->isOnline());

    get<ChatBlackListService>()->addUserToBlackList(with("bob")->user);
    hear("4", "bob");
    EXPECT_EQ(lines("bob"), Ids{"1"}) << "what he wrote before stays";
}

TEST_F(PrivateChat, aHistoryLosesNothingThatComesMeanwhile) {
    hear("2");
    chats->getMessages(with("anna"));
    hear("3");
    hear("4");
    chat.push(14, R"({"messages":["1","4"]})");
    chat.answer(R"({"messages":[)" + line("1") + "," + line("2") + "," + line("3") + "]}");
    loop.settle();
    EXPECT_EQ(lines("anna"), (Ids{"1", "2", "3", "4"}));
    EXPECT_TRUE(with("anna")->messages()[0]->isDeleted());
    EXPECT_TRUE(with("anna")->messages()[3]->isDeleted());
    EXPECT_EQ(chats->unreadMessageCount(), 4U);
    int changes = 0;
    chats->unreadChanged.add(unowned([&] { ++changes; }));
    with("anna")->markTopicAsRead();
    with("anna")->markTopicAsRead();
    EXPECT_EQ(changes, 1);
}

TEST_F(PrivateChat, aHistoryKeepsBothHalvesOfAConversationWithWhoIsOnTheBlackList) {
    hear("1", "me", "anna");
    get<ChatBlackListService>()->addUserToBlackList(with("anna")->user);
    chats->getMessages(with("anna"));
    chat.answer(R"({"messages":[)" + line("1", "me", "anna") + "," + line("2") + "]}");
    loop.settle();
    EXPECT_EQ(lines("anna"), (Ids{"1", "2"}));
}

TEST_F(PrivateChat, aNoticeComesOnlyForWhatIsStillUnread) {
    hear("1");
    hear("2");
    hear("3", "me", "anna");
    showAvatar();
    const auto inboxItems = get<notifications::NotificationService>();
    ASSERT_EQ(notifications(), 1U);
    EXPECT_EQ(inboxItems->getNotification<NotificationPrivateMessage>("anna")->count(), 2);
    inboxItems->removeAllNotification();

    hear("4");
    with("anna")->markTopicAsRead();
    loop.settle();
    EXPECT_EQ(notifications(), 0U);
    {
        const auto one = chats->pauseNotifications();
        auto other = chats->pauseNotifications();
        other = nullptr;
        hear("5");
        loop.settle();
        EXPECT_EQ(notifications(), 0U);
    }
    hear("6");
    chats->removeAllTopics();
    loop.settle();
    EXPECT_EQ(notifications(), 0U) << "it isn't the next player's";
    hear("7");
    loop.settle();
    EXPECT_EQ(notifications(), 1U);
}

TEST_F(PrivateChat, whoShowsALineAsItComesLeavesNoMark) {
    std::size_t marked = 0;
    chats->unreadChanged.add(unowned([&] { marked = chats->unreadMessageCount(); }));
    chats->addMessageSignal.add(unowned([](const Ref<PrivateTopic>&, const Ref<ChatMessageModel>& message) {
                                    message->setRead(true);
                                }),
                                INT_MAX);
    hear("1");
    EXPECT_EQ(marked, 0U);
}

TEST_F(PrivateChat, nothingOfAPlayerStaysForTheNext) {
    hear("1");
    const Ref<PrivateTopic> old = with("anna");
    chats->getMessages(old);
    chats->unSubscribe();
    chats->removeAllTopics();
    chat.answer(R"({"messages":[)" + line("9") + "]}");
    loop.settle();
    EXPECT_EQ(old->messages().size(), 1U);
    chats->getPrivateUsers();
    chats->removeAllTopics();
    chat.answer(R"({"users":[{"globalUserId":"carl"}]})");
    loop.settle();
    hear("2");
    EXPECT_EQ(partners(), Ids{});
    EXPECT_TRUE(chat.topics.empty());
    chats->subscribeOn();
    hear("3");
    EXPECT_EQ(partners(), Ids{"anna"});
}

TEST_F(PrivateChat, aConversationOpensInTheInbox) {
    hear("1", "bob");
    for (const char* who : {"anna", "bob"}) {
        bus().raise(ChatEvent::OPEN_PRIVATE_CHAT_POPUP, somebody(who));
        EXPECT_EQ(inbox.openings.back().openPage, "privatechat.caption");
        EXPECT_EQ(inbox.openings.back().topicId, who);
        EXPECT_EQ(partners(), (Ids{"anna", "bob"}));
    }
    EXPECT_THROW(chats->createNewTopic(somebody("anna")), Error);
    EXPECT_THROW(chats->createNewTopic(somebody("me")), Error);
}

TEST_F(PrivateChat, whoHasNoMessagesLeftIsLedToTheMarket) {
    const auto anna = chats->createNewTopic(somebody("anna"))->user;
    EXPECT_FALSE(chats->sendPrivateMessage("  ", *anna));
    for (const char* answer : {"", "{}", R"({"isComplete":true})", R"({"isComplete":false})"}) {
        EXPECT_TRUE(market.openings.empty());
        EXPECT_TRUE(chats->sendPrivateMessage(" hi ", *anna));
        EXPECT_EQ(chat.asked, R"(sendPrivateMessage {"message":"hi","receiverGlobalId":"anna"})");
        chat.answer(answer);
    }
    ASSERT_EQ(market.openings.size(), 1U);
    EXPECT_EQ(market.openings[0].openPage, "exchange.caption");
    EXPECT_EQ(market.openings[0].exchangeType, 2);
    const int before = chat.questions;
    EXPECT_EQ(prompts->shown.size(), 1U) << "he reads why";
    chats->sendPrivateMessage("hi", *anna);
    advance(60'000);
    EXPECT_EQ(chat.questions, before + 2);
    EXPECT_EQ(prompts->shown.size(), 2U) << "it is lost, and he knows";

    chats->sendPrivateMessage("5", *anna);
    hear("5", "me", "anna");
    advance(60'000);
    EXPECT_EQ(chat.questions, before + 3) << "it has arrived: only its answer is lost";
    chats->sendPrivateMessage("last", *anna);
    advance(6'000);
    hear("last", "me", "anna");
    chat.answer(R"({"isComplete":false})");
    EXPECT_EQ(market.openings.size(), 1U) << "only its second try was refused";
    EXPECT_EQ(prompts->shown.size(), 2U);
    chats->sendPrivateMessage("6", *anna);
    hear("6", "me", "bob");
    advance(60'000);
    EXPECT_EQ(chat.questions, before + 7);
    EXPECT_EQ(prompts->shown.size(), 3U);
}

// Late, refused and malformed answers are three tries; what is asked for next is asked anew.
TEST_F(PrivateChat, whatCannotBeLoadedIsAskedForAgain) {
    get<GameChatService>()->init(7);
    const auto anna = chats->createNewTopic(somebody("anna"));
    const std::vector<std::pair<std::function<Promise<>()>, const char*>> loads{
        {[&] { return get<BoardChatUsersService>()->loadBoardUsers(); }, R"({"users":[]})"},
        {[&] { return chats->getPrivateUsers(); }, R"({"users":[]})"},
        {[&] { return chats->getMessages(anna); }, R"({"messages":[]})"},
    };
    for (const auto& [load, answer] : loads) {
        int failed = 0, loaded = 0;
        const int before = chat.questions;
        load().then(unowned([&] { ++loaded; }), unowned([&] { ++failed; }));
        const std::string asked = chat.asked;
        chat.answer("{}");
        chat.answer("", "error");
        advance(29'000);
        advance(2'000);
        EXPECT_EQ(failed, 1) << asked;
        EXPECT_EQ(chat.questions, before + 3) << asked;
        load().then(unowned([&] { ++loaded; }));
        chat.answer(answer);
        loop.settle();
        load().then(unowned([&] { ++loaded; }));
        loop.settle();
        EXPECT_EQ(loaded, 2) << asked;
        EXPECT_EQ(chat.questions, before + 4) << asked;
    }
}

} // namespace
} // namespace poker::chat
