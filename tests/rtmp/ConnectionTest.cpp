#include "rtmp/Connection.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "support/TestLoop.h"

namespace poker::rtmp {
namespace {

using namespace std::string_literals;

// A media server that says what the test wants.
struct PlayedServer : testing::Test {
    PlayedServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (::bind(door, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(door, 1) != 0)
            throw Error("No port to listen at");
        getsockname(door, reinterpret_cast<sockaddr*>(&address), &size);
        connection->status.add(unowned([this](const Json& info) { ends.push_back(info["code"].text()); }));
        connection->connect("rtmp://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/live");
        pollfd caller{door, POLLIN, 0};
        test.waitFor([&] { return ::poll(&caller, 1, 0) == 1; });
        line = accept(door, nullptr, nullptr);
        say("\3" + std::string(2 * 1536, '\0'));
    }
    ~PlayedServer() override {
        close(line);
        close(door);
    }
    // What the line takes of it at once.
    std::size_t say(const std::string& bytes) const {
        const ssize_t count = send(line, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
        return count < 0 ? 0 : static_cast<std::size_t>(count);
    }
    void say(const Message& message) {
        session.write(message);
        say(session.takeOutput());
    }

    TestLoop test;
    int door = ::socket(AF_INET, SOCK_STREAM, 0);
    int line = -1;
    Session session{Session::Side::SERVER};
    Ref<Connection> connection = make<Connection>();
    std::vector<std::string> ends;
};

TEST_F(PlayedServer, IsLeftWhenItAsksWithoutEndAndReadsNoAnswer) {
    std::string pings;
    for (int i = 0; i < 1000; ++i)
        pings += "\x02\0\0\0\0\0\x06\x04\0\0\0\0\0\x06\0\0\0\0"s;
    std::size_t at = 0;
    std::size_t largest = 0;
    EXPECT_TRUE(test.waitFor([&] {
        at = (at + say(pings.substr(at))) % pings.size();
        largest = std::max(largest, connection->backlog());
        return !ends.empty();
    }));
    EXPECT_THAT(ends, testing::ElementsAre("NetConnection.Connect.Failed"));
    EXPECT_GT(largest, 0U);
    EXPECT_LT(largest, 8U << 20);
}

TEST_F(PlayedServer, BringsPicturesOfAStreamWhoseDescriptionIsOdd) {
    const Ref<Stream> streams[] = {connection->openStream(), connection->openStream()};
    std::string seen;
    for (const Ref<Stream>& stream : streams)
        stream->video.add(unowned([&](const VideoData& video) { seen += video.bytes; }));
    // Its first question was to be connected.
    for (const int id : {1, 2})
        say({.body = writeValues({"_result", id + 1, nullptr, id})});
    const std::string oddities[] = {"\x11\x0A\x0B\x01", "\x02\xFF\xFF", "\x0A\xFF\xFF\xFF\xFF", "\x07\0\1"s};
    for (const std::string& odd : oddities) {
        for (const MessageType type : {MessageType::DATA, MessageType::COMMAND})
            say({.type = type, .stream = 1, .body = writeValues({"onMetaData"}) + odd});
    }
    for (const std::uint32_t id : {1u, 2u})
        say({.type = MessageType::VIDEO,
             .stream = id,
             .body = writeVideo({true, false, std::to_string(id)})});
    EXPECT_TRUE(test.waitFor([&] { return seen == "12"; }));
    EXPECT_THAT(ends, testing::IsEmpty());
}

} // namespace
} // namespace poker::rtmp
