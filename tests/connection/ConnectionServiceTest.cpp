/*
 * Runs the connection service and a provider against a fake broker that speaks AMQP. Sent methods
 * are counted under keys such as "1 60.40": the channel, then the class and method number. A test
 * can hold back the broker's reply and send it later by hand, which fixes the order of events.
 * Connection events and topic outcomes end up in one list of notes, so their order can be checked
 * too.
 */
#include <gmock/gmock.h>

#include "connection/ConnectionService.h"
#include "connection/providers/GameProvider.h"
#include "support/FakeBroker.h"
#include "support/TestContext.h"

using namespace poker;
using namespace poker::connection;
using testing::ElementsAre;

namespace {

struct ConnectionServiceTest : testing::Test {
    ConnectionServiceTest() {
        test.injector().map<ConnectionService>().toSingleton();
        service = test.injector().get<ConnectionService>();
        service->setLogger(test.logs->createLogger("line"));
        service->addProvider(provider);
        for (const auto& name :
             {ConnectionEvent::CONNECTED, ConnectionEvent::TIME_OUT, ConnectionEvent::ERROR})
            service->listen(name,
                            unowned([this](ConnectionEvent& event) { notes.emplace_back(event.type()); }));
    }
    void connect() { service->connect(broker->address(), "mine"); }
    // Runs the loop until the broker has counted at least this many. It can't show that there were
    // no more, so tests compare the exact count separately.
    bool hears(const std::string& method, int count = 1) {
        return test.loop.waitFor([&] { return broker->count(method) >= count; });
    }
    void subscribe(const std::string& topic) { noted(provider->subscribe(topic), "bound"); }
    void unSubscribe(const std::string& topic) { noted(provider->unSubscribe(topic), "unbound"); }
    // Writes the outcome as "bound video", "unbound video" or "error 8 " with the message after
    // the number. An empty message leaves the space at the end.
    void noted(TopicBuilder operation, const std::string& success) {
        operation
            .addResultHandler(
                unowned([this, success](const std::string& name) { notes.push_back(success + " " + name); }))
            .addErrorHandler(unowned([this](const OperationError& error) {
                notes.push_back("error " + std::to_string(error.errorID()) + " " + error.message());
            }))
            .execute();
    }
    bool notesCount(std::size_t count) {
        return test.loop.waitFor([&] { return notes.size() >= count; });
    }

    TestContext test;
    Ref<FakeBroker> broker = make<FakeBroker>();
    Ref<ConnectionService> service;
    Ref<GameProvider> provider = make<GameProvider>();
    std::vector<std::string> notes;
};

TEST_F(ConnectionServiceTest, RequestsWaitForTheReplyQueueAndThoseThatEndedMeanwhileAreNotSent) {
    // Far away: what needn't wait for an answer doesn't.
    broker->answer = [](std::uint16_t, std::uint32_t method) {
        // True means the test takes care of the reply itself. Here opening a channel and starting
        // to consume stay unanswered, though the client goes on to the second without waiting for
        // the first.
        return method == amqp::methodId(20, 10) || method == amqp::methodId(60, 20);
    };
    connect();
    ASSERT_TRUE(hears("1 60.20"));
    provider->send("tooLate").timeOut(1).execute();
    provider->send("first").execute();
    provider->send("second").execute();
    // Two seconds pass the one-second limit of "tooLate", so it ends while still queued. The
    // others are still waiting, as nothing was published yet.
    test.advance(2000);
    EXPECT_EQ(broker->count("1 60.40"), 0);
    broker->send(FakeBroker::method(1, 20, 11, [](amqp::Writer& writer) { writer.longString(""); }));
    broker->send(FakeBroker::method(1, 60, 21, [](amqp::Writer& writer) { writer.shortString("tag"); }));
    ASSERT_TRUE(hears("1 60.40", 2));
    // Lets the loop finish, so a third publish would have had its chance before the count is
    // compared.
    test.loop.settle();
    EXPECT_EQ(broker->count("1 60.40"), 2);
    EXPECT_LT(broker->received.find("first"), broker->received.find("second"));
    EXPECT_EQ(broker->received.find("tooLate"), std::string::npos);
}

TEST_F(ConnectionServiceTest, ATimeOutLeavesTheAttemptRunningUntilTheNextConnect) {
    bool isSlow = true;
    broker->answer = [&](std::uint16_t, std::uint32_t method) {
        // Only the opening of the connection is left hanging, and only while isSlow is set.
        return isSlow && method == amqp::methodId(10, 40);
    };
    service->setConnectionTimeOutSeconds(5);
    connect();
    ASSERT_TRUE(hears("0 10.40"));
    test.advance(5000);
    EXPECT_THAT(notes, ElementsAre("connection_time_out"));
    // The late reply still completes the attempt: the time-out was a notice and didn't close
    // anything. Connecting again without disconnecting first is then refused.
    broker->send(FakeBroker::method(0, 10, 41, [](amqp::Writer& writer) { writer.shortString(""); }));
    ASSERT_TRUE(notesCount(2));
    EXPECT_THAT(notes, ElementsAre("connection_time_out", "connected"));
    EXPECT_THROW(connect(), ConnectionError);

    service->disconnect();
    isSlow = false;
    connect();
    ASSERT_TRUE(notesCount(3));
    // Twice the limit of five seconds. A timer left over from either attempt would add another
    // time-out note.
    test.advance(10'000);
    EXPECT_THAT(notes, ElementsAre("connection_time_out", "connected", "connected"));
}

TEST_F(ConnectionServiceTest, ATopicHearsItsOutcomeOnceHoweverItsChannelEnds) {
    connect();
    ASSERT_TRUE(notesCount(1));
    notes.clear();
    subscribe("tourneys");
    subscribe("tourneys");
    ASSERT_TRUE(notesCount(2));
    // The second call fails at once because the first is still under way, so its error comes
    // before the success. Only one bind reached the broker.
    EXPECT_THAT(notes, ElementsAre("error 8 ", "bound tourneys"));
    EXPECT_EQ(broker->count("2 50.20"), 1);

    // The broker ends a bound topic's channel: nobody waits for that, and the topic can be given up.
    notes.clear();
    broker->send(FakeBroker::closing(2, 20, 40, 404, "gone"));
    ASSERT_TRUE(hears("2 20.41"));
    // The channel is already closed, so giving up the topic succeeds on the spot and sends no
    // unbind.
    unSubscribe("tourneys");
    EXPECT_THAT(notes, ElementsAre("unbound tourneys"));
    EXPECT_EQ(broker->count("2 50.50"), 0);

    notes.clear();
    broker->answer = [&](std::uint16_t channel, std::uint32_t method) {
        if (method != amqp::QUEUE_BIND) return false;
        // The channel is closed in place of the reply to the bind. The waiting topic gets error 7
        // with the broker's text, and the connection survives because only a channel ended.
        broker->send(FakeBroker::closing(channel, 20, 40, 403, "not for you", amqp::QUEUE_BIND));
        return true;
    };
    subscribe("video");
    ASSERT_TRUE(notesCount(1));
    EXPECT_THAT(notes, ElementsAre("error 7 not for you"));
    EXPECT_TRUE(service->isConnected());
}

TEST_F(ConnectionServiceTest, ATopicThatComesBackAtOnceIsBoundAfterItsEnd) {
    connect();
    ASSERT_TRUE(notesCount(1));
    subscribe("video");
    ASSERT_TRUE(notesCount(2));
    notes.clear();
    broker->answer = [](std::uint16_t, std::uint32_t method) { return method == amqp::QUEUE_UNBIND; };
    const auto end = [&](std::uint16_t channel) { broker->send(FakeBroker::method(channel, 50, 51)); };
    // The unbind isn't answered yet, so the first new subscription has to wait for it, and the
    // second fails as a repeat of the waiting one.
    unSubscribe("video");
    subscribe("video");
    subscribe("video");
    ASSERT_TRUE(hears("2 50.50"));
    subscribe("rooms"); // others don't wait
    ASSERT_TRUE(notesCount(2));
    // Channel 2 is still held by the old "video" and "rooms" took the next one. The new "video"
    // would be on channel 4, which must not be opened before the unbind is answered.
    EXPECT_EQ(broker->count("4 20.10"), 0);
    end(2);
    ASSERT_TRUE(notesCount(4));
    EXPECT_THAT(notes, ElementsAre("error 8 ", "bound rooms", "unbound video", "bound video"));

    // Given up again before it was its turn.
    notes.clear();
    // The subscription in the middle is withdrawn while it waits. It leaves no note of its own,
    // and channel 5 is not opened for it.
    unSubscribe("video");
    subscribe("video");
    unSubscribe("video");
    ASSERT_TRUE(hears("4 50.50"));
    end(4);
    ASSERT_TRUE(notesCount(2));
    test.loop.settle();
    EXPECT_THAT(notes, ElementsAre("unbound video", "unbound video"));
    EXPECT_EQ(broker->count("5 20.10"), 0);
}

TEST_F(ConnectionServiceTest, WhoeverListensOnceItIsLoadedHearsWhatCameBehindTheAnswer) {
    connect();
    ASSERT_TRUE(hears("1 60.20"));
    const auto load = make<Deferred<>>();
    const auto request =
        provider->send("getChips").addResultHandler<Json>(unowned([load] { load->resolve(); })).execute();
    // The listener is added two promise steps after the answer, so pushes right behind the answer
    // must wait until such follow-up work has run.
    const auto step = make<Deferred<>>(); // loads lead to loads
    load->promise().then(unowned([step] { step->resolve(); }));
    step->promise().then(unowned([this] {
        provider->getListener(2)
            .addResultHandler<Json>(unowned([this](const Json* push) { notes.push_back(toJson(*push)); }))
            .execute();
    }));
    ASSERT_TRUE(hears("1 60.40"));
    notes.clear();
    const Json answer = Json::object({{"providerName", "GameProvider"}, {"status", "ok"}});
    const Json push = Json::object({{"providerName", "GameProvider"}, {"method_name", 2}});
    // All four are handed over in one piece, so they arrive together. "[1]" comes before the
    // answer and finds no listener, while "[2]" and "[3]" come behind it and are heard.
    broker->send(FakeBroker::delivery("mine", push, {}, "[1]") +
                 FakeBroker::delivery("mine", answer, request->correlationID(), "{}") +
                 FakeBroker::delivery("mine", push, {}, "[2]") +
                 FakeBroker::delivery("mine", push, {}, "[3]"));
    ASSERT_TRUE(notesCount(2));
    EXPECT_THAT(notes, ElementsAre("[2]", "[3]"));
}

TEST_F(ConnectionServiceTest, TheLogSaysWhyAPushIsDropped) {
    connect();
    ASSERT_TRUE(hears("1 60.20"));
    provider->getListener(3)
        .addResultHandler<Json>(unowned([this] { notes.emplace_back("push"); }))
        .execute();
    const Json headers =
        Json::object({{"providerName", "GameProvider"}, {"method_name", "3"}, {"session_id", "the-session"}});
    broker->send(FakeBroker::delivery("mine", headers, {}, "{broken"));
    broker->send(FakeBroker::delivery("mine", headers, {}, "[1,2]"));
    // The two notes are the connection and the valid push. That push was sent last, so once it is
    // noted the broken one has been dealt with and logged.
    ASSERT_TRUE(notesCount(2));
    const std::string& line = test.log().back();
    EXPECT_THAT(line, testing::HasSubstr("push dropped, {0}: {1} | listener.3 | errorID: 3, message: "));
    EXPECT_THAT(line, testing::HasSubstr("{broken"));
    // The body is logged to help find the cause, but the session id from the headers must stay out
    // of the log.
    EXPECT_THAT(line, testing::Not(testing::HasSubstr("the-session")));
}

TEST_F(ConnectionServiceTest, ATopicWithoutAFreeChannelFailsAndCanBeGivenUp) {
    // Requests use channel 1 and "rooms" takes channel 2, which leaves none for "video". Giving
    // that topic up afterwards adds no note and no uncaught error.
    broker->channelMax = 2;
    connect();
    ASSERT_TRUE(notesCount(1));
    notes.clear();
    subscribe("rooms");
    ASSERT_TRUE(notesCount(1));
    subscribe("video");
    unSubscribe("video");
    EXPECT_THAT(notes, ElementsAre("bound rooms", "error 1 All 2 channels are in use"));
    EXPECT_THAT(test.loop.uncaught, ElementsAre());
}

} // namespace
