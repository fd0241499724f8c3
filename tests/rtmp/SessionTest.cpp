#include "rtmp/Session.h"

#include <gtest/gtest.h>

#include "rtmp/SecureToken.h"

namespace poker::rtmp {
namespace {

using namespace std::string_literals;

// Both ends, which have greeted each other.
struct Talk {
    Talk() {
        for (int i = 0; i < 2; ++i) {
            server.receive(client.takeOutput());
            client.receive(server.takeOutput());
        }
    }
    Session client{Session::Side::CLIENT};
    Session server{Session::Side::SERVER};
};

// Whatever is wrong with it, it is refused before it takes memory or time.
void expectRefused(const std::string& bytes, const char* why) {
    Talk talk;
    EXPECT_THROW(talk.client.receive(bytes), WireError) << why;
}

TEST(RtmpSession, BringsMessagesHoweverTheyAreCut) {
    Talk talk;
    ASSERT_TRUE(talk.client.isOpen() && talk.server.isOpen());
    const std::vector<Message> sent{
        {.body = writeValues({"connect", 1})},
        {.type = MessageType::VIDEO, .stream = 1, .time = 40, .body = std::string(50'000, 'x')},
        {.type = MessageType::VIDEO, .stream = 1, .time = 0x1000000, .body = std::string(40'000, 'y')},
        {.type = MessageType::DATA, .stream = 0x01020304, .time = 7, .body = ""}};
    for (const Message& message : sent)
        talk.client.write(message);
    const std::string bytes = talk.client.takeOutput();
    for (const std::size_t part : {std::size_t{1}, std::size_t{777}, bytes.size()}) {
        Talk other;
        std::vector<Message> received;
        for (std::size_t at = 0; at < bytes.size(); at += part) {
            for (Message& message : other.server.receive(std::string_view(bytes).substr(at, part)))
                received.push_back(std::move(message));
        }
        ASSERT_EQ(received.size(), sent.size()) << "in parts of " << part;
        for (std::size_t i = 0; i < sent.size(); ++i) {
            EXPECT_EQ(received[i].type, sent[i].type);
            EXPECT_EQ(received[i].stream, sent[i].stream);
            EXPECT_EQ(received[i].time, sent[i].time);
            EXPECT_EQ(received[i].body, sent[i].body);
        }
    }
}

TEST(RtmpSession, ReadsShortHeadersAndChunksOfSeveralStreams) {
    Talk talk;
    const auto messages = talk.client.receive(
        "\x02\0\0\0\0\0\x04\x01\0\0\0\0\0\0\0\x03"s // chunks have three bytes now
        "\x06\0\0\x0A\0\0\x04\x09\x01\0\0\0abc"s    // a picture begins,
        "\x00\x05\0\0\x01\0\0\x02\x14\0\0\0\0zz"s   // a command comes between,
        "\xC6"s                                     // and it ends
        "d"s
        "\x86\0\0\x05"s // later by 5, all else as before
        "efg\xC6h"s
        "\xC6"s // and again
        "ijk\xC6l"s);
    ASSERT_EQ(messages.size(), 4u);
    EXPECT_EQ(messages[0].body, "zz");
    EXPECT_EQ(messages[1].body + messages[2].body + messages[3].body, "abcdefghijkl");
    EXPECT_EQ(messages[1].time, 10u);
    EXPECT_EQ(messages[2].time, 15u);
    EXPECT_EQ(messages[3].time, 20u);
}

TEST(RtmpSession, SaysItselfWhatTheProtocolWants) {
    Talk talk;
    talk.client.receive("\x02\0\0\0\0\0\x04\x05\0\0\0\0\0\0\x01\0"s); // wants to hear of each 256 bytes
    talk.client.takeOutput();
    EXPECT_TRUE(talk.client.receive("\x02\0\0\0\0\0\x06\x04\0\0\0\0\0\x06\x01\x02\x03\x04"s).empty());
    EXPECT_NE(talk.client.takeOutput().find("\0\x07\x01\x02\x03\x04"s), std::string::npos)
        << "a ping's answer";
    talk.client.receive("\x02\0\0\0\0\0\xC8\x03\0\0\0\0"s + std::string(128, ' '));
    EXPECT_EQ(talk.client.takeOutput().substr(0, 8), "\x02\0\0\0\0\0\x04\x03"s);
}

TEST(RtmpSession, RefusesWhatIsNoRtmp) {
    expectRefused("\xC5"s, "continues what never began");
    expectRefused("\x06\0\0\0\xFF\xFF\xFF\x09\0\0\0\0"s, "16 MB");
    expectRefused("\x02\0\0\0\0\0\x04\x01\0\0\0\0\0\0\0\0"s, "chunks without bytes");
    Session server(Session::Side::SERVER);
    EXPECT_THROW(server.receive("GET / HTTP/1.1"), WireError);
}

TEST(RtmpWire, KeepsValues) {
    const std::vector<Json> values{"name",
                                   -1.5,
                                   true,
                                   nullptr,
                                   std::string(70'000, 'x'),
                                   Json::object({{"a", Json::array({1, "b"})}, {"", Json::object()}})};
    EXPECT_EQ(readValues(writeValues(values)), values);
    EXPECT_EQ(readValues("\x08\0\0\0\x05\0\x01k\x06\0\0\x09"s),
              std::vector<Json>{Json::object({{"k", nullptr}})});
    for (const std::string& damaged :
         {"\0"s,
          "\x02\0\x05"
          "abc"s,
          "\x0A\xFF\xFF\xFF\xFF"s, "\x03\0\x01"s, "\x0D"s, std::string(100'000, '\x0A')})
        EXPECT_THROW(readValues(damaged), WireError);
}

TEST(RtmpSecureToken, AgreesWithOthers) {
    const std::string zeros(8, '\0');
    EXPECT_EQ(encipherToken(zeros, ""), "ab043705808c5d57");
    EXPECT_EQ(decipherToken("0xab043705808c5d57", ""), zeros);
    const std::string text = "sixteen letters!";
    EXPECT_EQ(decipherToken(encipherToken(text, "a secret that is longer"), "a secret that is"), text);
    EXPECT_NE(decipherToken(encipherToken(text, "secret"), "Secret"), text);
    EXPECT_EQ(decipherToken("no token", "secret"), "");
    EXPECT_EQ(decipherToken("", "secret"), "");
}

} // namespace
} // namespace poker::rtmp
