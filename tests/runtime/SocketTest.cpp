#include "runtime/Socket.h"

#include <gmock/gmock.h>

#include "support/HttpServer.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Listener {
    explicit Listener(int queue) {
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(descriptor, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
            listen(descriptor, queue) != 0)
            throw Error("No port to listen at");
        getsockname(descriptor, reinterpret_cast<sockaddr*>(&address), &size);
    }
    ~Listener() { close(descriptor); }
    Listener(const Listener&) = delete;
    int port() const { return ntohs(address.sin_port); }

    const int descriptor = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
};

struct SocketTest : testing::Test {
    void connect(const std::string& host, int port, double timeOut = 0) {
        socket = make<Socket>(host, port, timeOut);
        socket->received.add(unowned([this](std::string_view bytes) { received += bytes; }));
        socket->ended.add(unowned([this](const Ref<Error>& error) { ends.push_back(error->message()); }));
    }
    TestLoop test;
    Ref<Socket> socket;
    std::string received;
    std::vector<std::string> ends;
};

TEST_F(SocketTest, SendsMoreThanTheLineTakesAtOnceAndHearsTheEnd) {
    HttpServer server;
    server.answer = [](const HttpServer::Request& request) { return std::to_string(request.body.size()); };
    connect("localhost", std::stoi(server.url("").substr(17)));
    socket->send("POST / HTTP/1.1\r\nContent-Length: 9000000\r\n\r\n"); // before it is connected
    socket->connected.add(unowned([this] { socket->send(std::string(9'000'000, 'x')); }));
    ASSERT_TRUE(test.waitFor([&] { return !ends.empty(); }));
    EXPECT_EQ(received, "9000000");
    EXPECT_THAT(ends, ElementsAre(HasSubstr(" has closed the connection")));
    EXPECT_FALSE(socket->isConnected());
}

TEST_F(SocketTest, GivesUpWhenNobodyAnswersInTime) {
    const Listener listener(0); // its queue is full: who comes now waits
    const int first = ::socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(::connect(first, reinterpret_cast<const sockaddr*>(&listener.address), sizeof listener.address),
              0);

    connect("127.0.0.1", listener.port(), 5000);
    test.advance(4900);
    EXPECT_THAT(ends, ElementsAre());
    test.advance(100);
    EXPECT_THAT(ends, ElementsAre(HasSubstr("no answer within 5000 ms")));
    close(first);
}

TEST_F(SocketTest, NoticesALineThatSwallowsEverything) {
    const Listener listener(1);
    for (const std::string sent : {"", "a bet"}) {
        connect("127.0.0.1", listener.port());
        ASSERT_TRUE(test.waitFor([&] { return socket->isConnected(); }));
        const int other = accept(listener.descriptor, nullptr, nullptr);
        const int lives = 255; // the least TTL to accept: no packet has it, so this end gets nothing any more
        ASSERT_EQ(setsockopt(other, IPPROTO_IP, IP_MINTTL, &lives, sizeof lives), 0);
        socket->limitSilence(1000);
        socket->send(sent);
        ASSERT_TRUE(test.waitFor([&] { return !ends.empty(); })) << "sent: " << sent;
        EXPECT_THAT(ends, ElementsAre(HasSubstr(" is lost: Connection timed out")));
        ends.clear();
        close(other);
    }
}

} // namespace
} // namespace poker
