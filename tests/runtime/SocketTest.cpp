#include "runtime/Socket.h"

#include <gmock/gmock.h>

#include "support/HttpServer.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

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
    // Its queue is full: who comes now waits.
    const int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(listener, 0), 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    const int first = ::socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(::connect(first, reinterpret_cast<sockaddr*>(&address), size), 0);

    connect("127.0.0.1", ntohs(address.sin_port), 5000);
    test.advance(4900);
    EXPECT_THAT(ends, ElementsAre());
    test.advance(100);
    EXPECT_THAT(ends, ElementsAre(HasSubstr("no answer within 5000 ms")));
    close(first);
    close(listener);
}

} // namespace
} // namespace poker
