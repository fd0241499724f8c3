#include <gmock/gmock.h>

#include "support/FakeBroker.h"
#include "support/TestLoop.h"

namespace poker::amqp {
namespace {

using namespace std::string_literals;
using testing::ElementsAre;
using testing::HasSubstr;

struct Line {
    Line() {
        connection->opened.add(unowned([this] { ++opened; }));
        connection->failed.add(
            unowned([this](const Ref<Error>& error) { failures.push_back(error->message()); }));
    }
    // With a channel that consumes the queue "mine".
    void open() {
        connection->start();
        channel = connection->openChannel();
        channel->opened.add(unowned([this] {
            channel->consume(
                "mine", unowned([this] { isConsuming = true; }), unowned([this](const Delivery& delivery) {
                    delivered.push_back(
                        std::string(delivery.routingKey) + " " + delivery.properties.correlationId + " " +
                        toJson(delivery.properties.headers) + " " + std::string(delivery.body.substr(0, 20)));
                    lastSize = delivery.body.size();
                }));
        }));
        ASSERT_TRUE(test.waitFor([this] { return isConsuming; }));
    }

    TestLoop test;
    Ref<FakeBroker> broker = make<FakeBroker>();
    Ref<Connection> connection = make<Connection>(broker->address());
    Ref<Channel> channel;
    bool isConsuming = false;
    int opened = 0;
    std::vector<std::string> failures;
    std::vector<std::string> delivered;
    std::size_t lastSize = 0;
};

TEST(AmqpConnection, SpeaksTheProtocolByteForByte) {
    Line line;
    line.open();
    line.channel->publish("zop", "game_provider",
                          {.contentType = "application/json",
                           .headers = Json::object({{"type", 2}, {"key", nullptr}, {"name", "exit"}}),
                           .correlationId = "id1",
                           .replyTo = "mine"},
                          "{}");
    ASSERT_TRUE(line.test.waitFor([&] { return line.broker->count("1 60.40") == 1; }));

    EXPECT_THAT(line.broker->heard,
                ElementsAre("0 10.11", "0 10.31", "0 10.40", "1 20.10", "1 60.20", "1 60.40"));
    EXPECT_EQ(line.broker->received.substr(0, 8), "AMQP\0\0\x09\x01"s);
    EXPECT_THAT(line.broker->arguments[0],
                HasSubstr("\x08"
                          "AMQPLAIN\0\0\0\x21\x05LOGINS\0\0\0\x02me\x08PASSWORDS\0\0\0\x06secret\x05"
                          "en_US"s));
    EXPECT_EQ(line.broker->arguments[1], "\x07\xFF\0\x02\0\0\0\0"s) << "what the broker proposed";
    EXPECT_EQ(line.broker->arguments[2], "\x01/\0\0"s);
    EXPECT_EQ(line.broker->arguments[4], "\0\0\x04mine\0\x02\0\0\0\0"s);
    const std::string message =
        "\x01\0\x01\0\0\0\x19\0\x3C\0\x28\0\0\x03zop\x0Dgame_provider\0\xCE"s
        "\x02\0\x01\0\0\0\x4B\0\x3C\0\0\0\0\0\0\0\0\0\x02\xBE\0\x10"s
        "application/json\0\0\0\x1D\x04typeI\0\0\0\x02\x03keyV\x04nameS\0\0\0\x04"s
        "exit\x01\0\x03id1\x04mine\xCE"s
        "\x03\0\x01\0\0\0\x02{}\xCE"s;
    ASSERT_TRUE(line.test.waitFor([&] { return line.broker->received.ends_with("{}\xCE"); }));
    EXPECT_EQ(line.broker->received.substr(line.broker->received.size() - message.size()), message);
}

TEST(AmqpConnection, ReadsMessagesHoweverTheyAreCut) {
    Line line;
    line.open();
    const std::string large(300'000, 'x');
    const Json headers =
        Json::object({{"status", "OK"}, {"method_name", 12}, {"nested", Json::object({{"a", true}})}});
    const std::string bytes = FakeBroker::delivery("mine", headers, "id1", R"({"a":1})") +
                              FakeBroker::delivery("tourneys", Json::object(), {}, "") +
                              FakeBroker::delivery("mine", Json::object(), {}, large);
    for (std::size_t at = 0; at < 400; ++at) { // byte by byte through all kinds of frames
        line.broker->send(bytes.substr(at, 1));
        line.test.settle();
    }
    line.broker->send(bytes.substr(400));
    ASSERT_TRUE(line.test.waitFor([&] { return line.delivered.size() == 3; }));
    EXPECT_EQ(line.delivered[0], R"(mine id1 {"status":"OK","method_name":12,"nested":{"a":true}} {"a":1})");
    EXPECT_EQ(line.delivered[1], "tourneys  {} ");
    EXPECT_EQ(line.lastSize, large.size());
    EXPECT_THAT(line.failures, ElementsAre());
}

TEST(AmqpConnection, EndsOnceAndSaysWhyWhenTheBrokerTalksNonsense) {
    std::string deep =
        "\x01"
        "aV"s;
    for (int i = 0; i < 40; ++i) {
        std::string outer =
            "\x01"
            "aF"s;
        Writer(outer).longString(deep);
        deep = outer;
    }
    const auto header = [](std::uint64_t size, const std::string& table) {
        std::string payload;
        Writer writer(payload);
        writer.longInt(60 << 16);
        writer.longLongInt(size);
        writer.shortInt(1 << 13);
        writer.longString(table);
        return payload;
    };
    const std::string deliver = FakeBroker::method(1, 60, 60, [](Writer& writer) {
        writer.shortString("");
        writer.longLongInt(1);
        writer.octet(0);
        writer.shortString("");
        writer.shortString("");
    });
    const struct {
        std::string bytes;
        const char* reason;
    } cases[] = {
        {"HTTP/1.1 400 Bad Request\r\n\r\n", "A frame of"},
        {"\x01\0\x01\xFF\xFF\xFF\xFF"s, "A frame of 4294967295 bytes; at most 131072 were agreed"},
        {"\x01\0\x01\0\0\0\x01zz"s, "A frame without its end"},
        {FakeBroker::frame(1, 1, "\0"s), "Expected 4 bytes"},
        {FakeBroker::frame(9, 1, ""), "Unknown type of frame: 9"},
        {FakeBroker::frame(3, 1, "body"), "More of a message than it announced"},
        {FakeBroker::method(7, 20, 11), "channel 7, which is not open"},
        {FakeBroker::method(1, 50, 21), "An answer to nothing"},
        {FakeBroker::method(0, 10, 51), "an end that nobody asked for"},
        {FakeBroker::method(1, 99, 1), "Unexpected method 99.1"},
        {deliver + FakeBroker::frame(2, 1, header(1ull << 60, "")), "A message of 1152921504606846976 bytes"},
        {deliver + FakeBroker::frame(2, 1,
                                     header(1,
                                            "\x01"
                                            "a?"s)),
         "Unknown type of a table's field: 63"},
        {deliver + FakeBroker::frame(2, 1, header(1, deep)), "Tables in tables, too deep"},
        {deliver + FakeBroker::frame(2, 1, header(1, "")) + FakeBroker::frame(3, 1, "too long"),
         "More of a message than it announced"},
        {FakeBroker::closing(0, 10, 50, 320, "shutdown"), "The broker ends the connection: 320 shutdown"},
    };
    for (const auto& [bytes, reason] : cases) {
        SCOPED_TRACE(reason);
        Line line;
        line.open();
        line.broker->send(bytes + bytes);
        ASSERT_TRUE(line.test.waitFor([&] { return !line.failures.empty(); }));
        line.test.advance(10);
        EXPECT_THAT(line.failures, ElementsAre(HasSubstr(reason)));
        EXPECT_FALSE(line.connection->isSocketConnected());
        EXPECT_THAT(line.test.uncaught, ElementsAre());
    }
}

TEST(AmqpConnection, TakesFramesAsLongAsAgreedAndNoneThatIsLongerThanAMessage) {
    Line line;
    line.broker->frameMax = 0xFFFFFFFF;
    line.open();
    const std::string large(3 << 20, 'x');
    line.broker->send(FakeBroker::delivery("mine", Json::object(), {}, large, large.size()));
    ASSERT_TRUE(line.test.waitFor([&] { return line.lastSize == large.size(); }));
    EXPECT_THAT(line.failures, ElementsAre());
    line.broker->send("\x03\0\x01\x10\0\0\0"s);
    ASSERT_TRUE(line.test.waitFor([&] { return !line.failures.empty(); }));
    EXPECT_THAT(line.failures[0], HasSubstr("A frame of 268435456 bytes"));
}

TEST(AmqpConnection, BeatsAndNoticesASilentBroker) {
    Line line;
    line.broker->heartbeat = 10;
    line.open();
    const auto beats = [&] {
        int count = 0;
        for (std::size_t at = 0;
             (at = line.broker->received.find("\x08\0\0\0\0\0\0\xCE"s, at)) != std::string::npos; ++at)
            ++count;
        return count;
    };
    line.test.advance(10'000);
    ASSERT_TRUE(line.test.waitFor([&] { return beats() >= 1; }));
    line.broker->send(FakeBroker::frame(8, 0, ""));
    line.test.settle();
    line.test.advance(15'000);
    EXPECT_THAT(line.failures, ElementsAre());
    line.test.advance(10'000);
    EXPECT_THAT(line.failures, ElementsAre("The broker is silent"));
}

TEST(AmqpConnection, FailsWhenNobodyListensOrTheLoginIsRefused) {
    Line refused;
    refused.broker->answer = [&](std::uint16_t, std::uint32_t method) {
        if (method != methodId(10, 11)) return false;
        refused.broker->hangUp(); // the way brokers refuse a login
        return true;
    };
    refused.connection->start();
    ASSERT_TRUE(refused.test.waitFor([&] { return !refused.failures.empty(); }));
    EXPECT_THAT(refused.failures, ElementsAre(HasSubstr(" has closed the connection")));

    Line nobody;
    nobody.broker = nullptr;
    nobody.connection->start();
    ASSERT_TRUE(nobody.test.waitFor([&] { return !nobody.failures.empty(); }));
    EXPECT_THAT(nobody.failures, ElementsAre(HasSubstr("Connection refused")));
    EXPECT_EQ(refused.opened + nobody.opened, 0);
}

TEST(AmqpConnection, UsesChannelNumbersAgainOnceTheRangeIsThrough) {
    Line line;
    line.broker->channelMax = 3;
    line.open();
    const auto second = line.connection->openChannel();
    const auto third = line.connection->openChannel();
    ASSERT_TRUE(line.test.waitFor([&] { return second->isOpen() && third->isOpen(); }));
    EXPECT_THROW(line.connection->openChannel(), Error);
    // Both sides close it at once: each answers the other.
    line.broker->answer = [&](std::uint16_t channel, std::uint32_t method) {
        if (method == methodId(20, 40))
            line.broker->send(FakeBroker::closing(channel, 20, 40, 504, "crossing"));
        return false;
    };
    second->close();
    ASSERT_TRUE(line.test.waitFor([&] { return line.broker->count("2 20.41") == 1; }));
    line.test.settle();
    const auto again = line.connection->openChannel();
    EXPECT_EQ(again->number(), 2);
    EXPECT_TRUE(line.test.waitFor([&] { return again->isOpen(); }));
}

TEST(AmqpConnection, TakesLeaveAfterWhatWasSentBefore) {
    Line line;
    line.open();
    line.channel->publish("zop", "auth_provider", {}, "{}");
    line.connection->close();
    EXPECT_FALSE(line.connection->isSocketConnected());
    ASSERT_TRUE(line.test.waitFor([&] { return !line.broker->isConnected(); }));
    EXPECT_EQ(line.broker->heard[line.broker->heard.size() - 2], "1 60.40");
    EXPECT_EQ(line.broker->heard.back(), "0 10.50");
    EXPECT_THAT(line.failures, ElementsAre());
}

} // namespace
} // namespace poker::amqp
