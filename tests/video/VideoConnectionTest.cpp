#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include "runtime/Socket.h"
#include "support/MediaTalk.h"

namespace poker::video {
namespace {

using server::Script;
using testing::ElementsAre;

struct Connecting : testing::Test, MediaTalk {
    ~Connecting() override { EXPECT_THAT(loop.uncaught, testing::IsEmpty()); }
    void note(const Promise<>& promise) {
        Promise<>(promise).then(
            unowned([this] { events.push_back("resolved"); }),
            unowned([this](const Ref<Error>& error) { events.push_back("rejected: " + error->message()); }));
    }
    bool settles() {
        return playUntil([&] { return !events.empty() && events.back().starts_with("re"); }, 15'000, 50);
    }
};

TEST_F(Connecting, TellsItsOwnerBeforeThePromise) {
    const auto line = connection();
    note(line->connectWithPromise());
    note(line->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_THAT(events, ElementsAre("connected", "resolved", "resolved"));
    EXPECT_EQ(media->numConnections(), 1u);
    EXPECT_THROW(connection(), Error) << "to the same address";
    events.clear();
    media->hangUp();
    ASSERT_TRUE(playUntil([&] { return !events.empty(); }));
    EXPECT_THAT(events, ElementsAre("closed"));
    EXPECT_FALSE(line->connected());
    note(line->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_EQ(events.back(), "resolved");
    line->close();
    EXPECT_TRUE(playUntil([&] { return media->numConnections() == 0; }));
    EXPECT_EQ(events.back(), "resolved") << "its own end is no news";
}

// Each way in which a media server can fail, and how it ends.
TEST_F(Connecting, FailsWithAReason) {
    const struct {
        Script script;
        const char* reason;
        bool isConnected;
    } cases[]{
        {{.method = "media/connect", .isDropped = true}, "No success within 10 seconds", false},
        {{.method = "media/token", .isHeld = true}, "No success within 10 seconds", false},
        {{.method = "media/connect", .isFailed = true}, "NetConnection.Connect.Rejected", false},
        {{.method = "media/connect", .isCut = true}, "NetConnection.Connect.Failed", false},
        {{.method = "media/token", .isCut = true}, "NetConnection.Connect.Closed", false},
        {{.method = "media/token", .isFailed = true}, "Secure token response error", true},
    };
    const auto line = connection();
    for (const auto& one : cases) {
        events.clear();
        script(one.script);
        note(line->connectWithPromise());
        ASSERT_TRUE(settles());
        const bool isClosed = std::string(one.reason).ends_with("Closed");
        EXPECT_THAT(events,
                    ElementsAre(isClosed ? "closed" : "failed", std::string("rejected: ") + one.reason));
        EXPECT_EQ(line->connected(), one.isConnected) << one.reason;
        EXPECT_FALSE(line->hasSucceeded() || line->isConnecting());
    }
    events.clear();
    advance(12'000);
    EXPECT_TRUE(events.empty()) << "it fails once";
    script({.method = "media/connect", .delay = 3000});
    note(line->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_EQ(events.back(), "resolved") << "late, but in time";
}

TEST_F(Connecting, FailsWhereNobodyListensAndWithoutASecret) {
    const auto nowhere = injector().create<VideoConnection>("http://127.0.0.1/");
    bundle->addConnection(nowhere);
    nowhere->connect();
    EXPECT_THAT(events, ElementsAre("failed"));
    get<foundation::ApplicationProperties>()->setProperty("mediaSecret", "another secret");
    const auto line = connection();
    note(line->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_EQ(events.back(), "rejected: Secure token response error");
    for (const std::string& entry : log())
        EXPECT_EQ(entry.find("another secret"), std::string::npos);
}

TEST_F(Connecting, TheLocalServerLeavesWhoAsksWithoutEndAndReadsNoAnswer) {
    const std::string url = media->url();
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(std::stoi(url.substr(url.rfind(':') + 1))));
    const int line = ::socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(::connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    ASSERT_TRUE(loop.waitFor([&] { return media->numConnections() == 1; }));
    std::string asked = "\3" + std::string(2 * 1536, '\0');
    for (int i = 0; i < 1000; ++i)
        asked += std::string("\x02\0\0\0\0\0\x06\x04\0\0\0\0\0\x06ping", 18);
    const std::size_t pings = 1 + 2 * 1536; // begin there
    std::size_t at = 0;
    EXPECT_TRUE(loop.waitFor([&] {
        const ssize_t count = send(line, &asked[at], asked.size() - at, MSG_DONTWAIT | MSG_NOSIGNAL);
        if (count > 0) at += static_cast<std::size_t>(count);
        if (at == asked.size()) at = pings;
        return media->numConnections() == 0;
    }));
    close(line);
}

// Says what no server of ours says.
struct OddServer : Object {
    void answer(std::string_view bytes) {
        for (const rtmp::Message& message : session.receive(bytes)) {
            const std::vector<Json> values = rtmp::readValues(message.body);
            if (values[0].text() == "connect") {
                say({"onStatus", 0, nullptr, Json::object({{"code", "NetConnection.Call.Failed"}})});
                say({"_result", values[1], nullptr,
                     Json::object({{"code", "NetConnection.Connect.Success"}, {"secureToken", ""}})});
            } else {
                answered = values[3];
                say({"_result", values[1], nullptr, "true"});
            }
        }
        line->send(session.takeOutput());
    }
    void say(const std::vector<Json>& values) { session.write({.body = rtmp::writeValues(values)}); }

    rtmp::Session session{rtmp::Session::Side::SERVER};
    Ref<Socket> line;
    Json answered;
    Ref<server::Listener> door =
        make<server::Listener>(0, bind(this, [this](int socket) {
                                   line = make<Socket>(socket);
                                   line->received.add(bind(this, &OddServer::answer));
                               }));
};

TEST_F(Connecting, ReportsWhatItDoesNotKnowAndGoesOn) {
    const auto odd = make<OddServer>();
    odd->door->open();
    const auto line =
        injector().create<VideoConnection>("rtmp://127.0.0.1:" + std::to_string(odd->door->port()) + "/live");
    note(line->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_EQ(events.back(), "rejected: Secure token response error") << "a text is no yes";
    EXPECT_EQ(odd->answered, Json("")) << "an empty token";
    EXPECT_THAT(loop.uncaught,
                ElementsAre(testing::HasSubstr("Invalid status code: NetConnection.Call.Failed")));
    loop.uncaught.clear();
}

TEST_F(Connecting, TogetherAllMustSucceed) {
    note(bundle->connectWithPromise());
    advance(0);
    EXPECT_THAT(events, ElementsAre("rejected: Connections not found"));
    events.clear();
    connection("one");
    connection("two");
    note(bundle->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_THAT(events, ElementsAre("connected", "connected", "resolved"));
    events.clear();
    script({.method = "media/connect", .isFailed = true});
    note(bundle->connectWithPromise());
    ASSERT_TRUE(settles());
    EXPECT_EQ(events.back(), "rejected: NetConnection.Connect.Rejected");
}

} // namespace
} // namespace poker::video
