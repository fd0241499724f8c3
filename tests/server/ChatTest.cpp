#include "Chat.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "SmallTalk.h"
#include "operations/Operations.h"
#include "support/TestFolders.h"
#include "support/TestLoop.h"

namespace poker::server {
namespace {

struct ChatTest : testing::Test {
    ChatTest() { start(); }
    ~ChatTest() override {
        server = nullptr;
        std::filesystem::remove_all(folder);
    }

    void start() {
        server = nullptr;
        server = make<GameServer>(GameServer::Settings{
            .broker = {.port = 0}, .httpPort = 0, .playersFile = playersFile, .tables = {.seed = 5}});
        Tables& tables = *server->tables;
        tables.toTopic = unowned([this](const std::string& topic, const std::string& provider, int key,
                                        const Json& body) { hear(topic, provider, key, body); });
        tables.toPlayer = unowned([this](const Player& player, const std::string& provider, int key,
                                         const Json& body) { hear(player.nickName(), provider, key, body); });
        tables.toInbox =
            unowned([this](Player& player, const std::string& provider, int key, const Json& body) {
                if (!player.sessionId.empty()) return hear(player.nickName(), provider, key, body);
                player.news.push_back({provider, key, body});
            });
        said.clear();
    }
    void hear(const std::string& to, const std::string& provider, int key, const Json& body) {
        const auto text = [&](const char* field) { return std::string(body[field].text()); };
        if (key == 37 || (provider == "ChatProvider" && key == 2)) {
            said.push_back(to + ": " + text("message"));
            latest = body;
        } else if (provider == "ChatProvider" && key == 6) {
            came.push_back((text("activity") == "1" ? "+" : "-") +
                           std::string(body["user"]["nickName"].text()));
        } else if (provider == "ChatProvider" && (key == 9 || key == 14)) {
            removed.push_back(to);
        } else if (key == 3) {
            banned.push_back(provider + ", " + text("banReasonTag") +
                             (text("banDate").empty() && text("banEndDate").empty() ? ": a warning" : ""));
        }
    }
    Player& person(const char* name) {
        Player& player = server->world.playerBySocialId("LOCAL", name);
        player.globalUserId = player.sessionId = player.replyQueue = name;
        player.social = Json::object({{"nickName", name}, {"locale", "de_DE"}});
        return player;
    }
    Json ask(Player& player, const std::string& method, const Json& body = Json::object()) {
        const Request request{.destination = "chat_provider", .method = method, .body = body};
        for (const OperationRow& row : GameServer::operations()) {
            if (row.method == method) return row.run({*server, request, &player});
        }
        throw Error("no operation " + method);
    }
    void order(std::map<std::string, std::string> query) {
        EXPECT_TRUE(steerChat(*server, {.path = "/control", .query = std::move(query)}));
    }
    Json write(Player& player, const Text& to, const char* text) {
        return ask(player, "sendPrivateMessage", Json::object({{"receiverGlobalId", to}, {"message", text}}));
    }
    std::vector<std::string> history(Player& player, const std::string& other) {
        std::vector<std::string> texts;
        const Json answer =
            ask(player, "getPrivateMessageHistory", Json::object({{"receiverGlobalId", other}}));
        for (const Json& message : answer["messages"].items())
            texts.push_back(message["message"].text());
        return texts;
    }

    using Lines = std::vector<std::string>;
    const std::filesystem::path folder = newFolder(), playersFile = folder / "players.json";
    TestLoop loop;
    Ref<GameServer> server;
    Lines said, came, removed, banned;
    Json latest; // message
};

const Json TABLE = Json::object({{"boardId", 1}});
Json line(const Text& receiver, const char* text) {
    return Json::object({{"boardId", 1}, {"receiverGlobalId", receiver}, {"message", text}});
}

TEST_F(ChatTest, WhoWritesToATableIsAnsweredInHisLanguage) {
    Player& anna = person("anna");
    ask(anna, "getBoardLastMessages", TABLE);
    ask(anna, "sendBoardMessage", line(nullptr, "Hallo"));
    ASSERT_EQ(said, Lines{"chat_board_1: Hallo"});
    EXPECT_TRUE(latest["receiver"].isNone());
    const auto isOneOf = [&](const std::vector<const char*>& texts) {
        return std::ranges::count(texts, std::string(latest["message"].text())) > 0;
    };
    loop.advance(5000);
    ASSERT_GE(said.size(), 2U);
    EXPECT_EQ(latest["receiver"]["nickName"].text(), "anna");
    EXPECT_TRUE(isOneOf(smallTalk("de").greetings)) << said.back();

    const Text other = latest["sender"]["globalUserId"].text();
    ask(anna, "sendBoardMessage", line(other, "Wie geht's?"));
    loop.advance(5000);
    EXPECT_EQ(latest["sender"]["globalUserId"].text(), other);
    EXPECT_TRUE(isOneOf(smallTalk("de").answers)) << said.back();

    said.clear();
    loop.advance(10 * 60'000);
    EXPECT_GT(said.size(), 5U);
    EXPECT_TRUE(isOneOf(smallTalk("de").remarks)) << said.back();
    const auto isQuiet = [&] {
        said.clear();
        loop.advance(10 * 60'000);
        return said.empty();
    };
    server->tables->pace = 0;
    EXPECT_TRUE(isQuiet());
    server->tables->pace = 1;
    ask(anna, "leaveBoard", TABLE);
    EXPECT_TRUE(isQuiet());
}

TEST_F(ChatTest, WhoListensHearsWhoComesAndGoes) {
    Player &anna = person("anna"), &bob = person("bob");
    ask(anna, "getBoardLastMessages", TABLE);
    const auto users = [&] { return ask(anna, "getBoardUsers", TABLE)["users"].items().size(); };
    const std::size_t before = users();
    EXPECT_GT(before, 1U) << "those who sit there";
    ask(bob, "leaveBoard", TABLE);
    EXPECT_EQ(came, Lines{}) << "he had only looked from the lobby";
    ask(bob, "getBoardLastMessages", TABLE);
    EXPECT_EQ(users(), before + 1);
    ask(bob, "getBoardLastMessages", Json::object({{"boardId", 2}}));
    ask(bob, "getBoardLastMessages", TABLE);
    bob.sessionId = "new"; // his connection was lost
    loop.advance(1000);
    EXPECT_EQ(came, (Lines{"+bob", "-bob", "+bob", "-bob"}));
    EXPECT_EQ(users(), before);
}

TEST_F(ChatTest, PrivateMessagesArePaidForAndKept) {
    Player &anna = person("anna"), &bob = person("bob"), &computer = server->tables->computers.meet();
    computer.isAsleep = true;
    anna.balances[5] = 2;
    EXPECT_TRUE(write(anna, "bob", "Hi")["isComplete"].flag());
    EXPECT_EQ(said, (Lines{"anna: Hi", "bob: Hi"}));
    EXPECT_TRUE(write(anna, computer.globalUserId, "Hallo")["isComplete"].flag());
    EXPECT_FALSE(write(anna, "bob", "Lost")["isComplete"].flag());
    EXPECT_EQ(anna.balances[5], 0);
    EXPECT_THROW(write(bob, "bob", "Hm"), Error);
    loop.advance(5000);
    const std::string other = computer.globalUserId;
    EXPECT_EQ(history(anna, other).size(), 2U) << "he answers";
    EXPECT_FALSE(computer.isAsleep);

    bob.sessionId.clear();
    order({{"do", "whisper"}, {"player", "anna"}, {"to", "bob"}, {"text", "Where are you?"}});
    order({{"do", "whisper"}, {"player", "anna"}, {"to", "bob"}, {"text", "Rubbish"}});
    EXPECT_EQ(history(bob, "anna"), (Lines{"Hi", "Where are you?", "Rubbish"}));
    EXPECT_EQ(ask(anna, "getPrivateUsers")["users"].items()[0]["nickName"].text(), "bob");
    order({{"do", "delete"}, {"player", "anna"}, {"text", "Rubbish"}});
    EXPECT_EQ(removed, Lines{"chat_private"});
    EXPECT_EQ(bob.news.size(), 1U);

    for (int i = 1; i <= 50; ++i) // the last that are kept
        order({{"do", "whisper"}, {"player", "bob"}, {"to", "anna"}, {"text", std::to_string(i)}});
    server->savePlayers();
    start();
    const Lines kept = history(person("bob"), "anna");
    EXPECT_EQ(std::tuple(kept.size(), kept.front(), kept.back()), std::tuple(50U, "1", "50"));
    EXPECT_EQ(history(person("anna"), other).size(), 2U);
}

TEST_F(ChatTest, WhoIsOnABlackListTalksToHimself) {
    Player &anna = person("anna"), &bob = person("bob");
    write(bob, "anna", "Hi");
    ask(anna, "addUserToBlackList", Json::object({{"targetUserId", "bob"}}));
    said.clear();
    EXPECT_TRUE(write(bob, "anna", "Idiot")["isComplete"].flag());
    write(anna, "bob", "Go away");
    EXPECT_EQ(said, (Lines{"bob: Idiot", "anna: Go away", "bob: Go away"}));
    ask(anna, "removeUserFromBlackList", Json::object({{"targetUserId", "bob"}}));
    EXPECT_EQ(history(anna, "bob"), (Lines{"Hi", "Go away"}));
}

TEST_F(ChatTest, WhoSaysNothingToTheServerAnyMoreIsGone) {
    Player &anna = person("anna"), &bob = person("bob");
    write(anna, "bob", "Hi");
    ask(anna, "getBoardLastMessages", TABLE);
    ask(bob, "getBoardLastMessages", TABLE);
    const auto isOnline = [&] { return ask(anna, "getPrivateUsers")["users"].items()[0]["online"].flag(); };
    bob.lastRequest = loop.loop.time();
    loop.advance(29'000);
    EXPECT_TRUE(isOnline());
    loop.advance(3000);
    EXPECT_FALSE(isOnline());
    bob.lastRequest = loop.loop.time();
    EXPECT_TRUE(isOnline()) << "his session is still there";
    loop.advance(1000);
    EXPECT_EQ(came, (Lines{"+bob", "-bob", "+bob"}));
}

// As the client counts them: a smile is two.
TEST_F(ChatTest, NobodySaysMoreThanTheClientLetsHim) {
    Player &anna = person("anna"), &bob = person("bob");
    for (const auto& [letter, most] : {std::pair("a", 100), {"ж", 100}, {"😀", 50}}) {
        std::string text;
        for (int i = 0; i < most; ++i)
            text += letter;
        const double paid = anna.balances[5];
        write(anna, "bob", text.c_str());
        ask(anna, "sendBoardMessage", line(nullptr, text.c_str()));
        EXPECT_THROW(write(anna, "bob", (text + letter).c_str()), Error);
        EXPECT_THROW(ask(anna, "sendBoardMessage", line(nullptr, (text + letter).c_str())), Error);
        EXPECT_EQ(anna.balances[5], paid - 1);
    }
    EXPECT_EQ(history(bob, "anna").size(), 3U);
}

TEST_F(ChatTest, ANameIsOneLineWhateverANetworkTakesForOne) {
    Player& anna = person("anna");
    ask(anna, "updateSocialProfile",
        Json::object({{"user", Json::object({{"nickName", " Anna\r\n\u2003\u3000 Lee\n"}})}}));
    EXPECT_EQ(anna.nickName(), "Anna Lee");
    ask(anna, "changeNickname", Json::object({{"nickName", "Anna\n\nB."}}));
    EXPECT_EQ(anna.nickName(), "Anna B.");
}

TEST_F(ChatTest, ABanStaysWithTheAccountUntilItEnds) {
    person("anna");
    const auto isHeard = [&] {
        try {
            ask(person("anna"), "sendBoardMessage", line(nullptr, "Hi"));
            return true;
        } catch (const Error&) {
            return false;
        }
    };
    order({{"do", "warn"}, {"player", "anna"}});
    order({{"do", "ban"}, {"from", "video"}, {"player", "anna"}});
    EXPECT_TRUE(isHeard());
    order({{"do", "ban"}, {"player", "anna"}, {"minutes", "2"}, {"reason", "spam"}});
    EXPECT_FALSE(isHeard());
    EXPECT_EQ(banned,
              (Lines{"ChatProvider, other: a warning", "MediaProvider, other", "ChatProvider, spam"}));
    server->savePlayers();
    start();
    EXPECT_FALSE(isHeard());
    const Json user = ask(person("anna"), "getChatUser");
    EXPECT_EQ(user["banReasonTag"].text(), "spam");
    EXPECT_EQ(user["banDate"].text(), isoDate(Loop::current().wallTime() + 120'000));
    loop.advance(120'000);
    EXPECT_TRUE(isHeard());
    EXPECT_EQ(ask(person("anna"), "getChatUser")["banDate"].text(), "");
    EXPECT_GT(person("anna").banFrom("video").end, 0);
    order({{"do", "unban"}, {"from", "video"}, {"player", "anna"}});
    EXPECT_EQ(person("anna").banFrom("video").end, 0);
}

} // namespace
} // namespace poker::server
