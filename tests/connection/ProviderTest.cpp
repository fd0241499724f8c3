/*
 * Exercises the game provider without a network: a fake client collects what would be sent, and
 * the tests hand answers and pushes straight to the provider. A message with a correlation id ends
 * the request of that id, while one without goes to listeners by its method_name and topic.
 * Outcomes are written to shared notes, which are emptied at each check, so a check sees only what
 * happened since the one before.
 */
#include <gtest/gtest.h>

#include "connection/providers/GameProvider.h"
#include "support/TestContext.h"

using namespace poker;
using namespace poker::connection;

namespace {

struct FakeClient : Object, IProviderClient {
    // Reports the request as sent right away and keeps it, so a test can read its headers and its
    // correlation id.
    void send(const Ref<Request>& request) override {
        request->onSent();
        sent.push_back(request);
    }
    // Keeps the operation without ever reporting an outcome, so a listener for a topic must work
    // without waiting for one.
    void subscribe(const Ref<TopicOperation>& operation) override { topics.push_back(operation); }
    void unSubscribe(const Ref<TopicOperation>&) override {}
    void close() override {}
    bool isConnected() const override { return isOpen; }
    SendHeaders sendHeaders() const override { return shared; }

    std::vector<Ref<Request>> sent;
    std::vector<Ref<TopicOperation>> topics;
    SendHeaders shared;
    bool isOpen = true;
};

struct Blinds {
    // The default shows through when an answer has other fields but not this one: {"other":5} is
    // read as 1.
    double smallest = 1;
    RECORD_FIELDS(Blinds, smallest)
};

struct ProviderTest : testing::Test {
    ProviderTest() {
        client->shared.setSessionId("session");
        // Hands out the same client that the test holds, so its list of requests and its open
        // state can be reached from outside.
        provider->clientFactory = [this] { return client; };
    }
    void answer(const std::string& id, const std::string& status, const std::string& body) {
        provider->onMessage({.headers = Json::object({{"status", status}}), .correlationId = id}, body, {});
    }
    // No correlation id is given, which is what makes it a push. The key may be a number or a
    // text.
    void push(const Json& key, const std::string& body, const Text& topic = {}) {
        provider->onMessage({.headers = Json::object({{"method_name", key}})}, body, topic);
    }
    // Notes what becomes of it: "result 5", "error 3", "time-out".
    template <class T>
    RequestBuilder noted(RequestBuilder request) {
        // T fixes the class that the answer is read into. A null value, which an empty object
        // leads to, is noted as "none".
        return request
            .addResultHandler<T>(unowned(
                [this](const T* value) { notes.push_back("result " + (value ? toJson(*value) : "none")); }))
            .addErrorHandler(unowned([this](const OperationError& error) {
                notes.push_back("error " + std::to_string(error.errorID()));
            }))
            .addTimeOutHandler(unowned([this] { notes.push_back("time-out"); }));
    }
    std::vector<std::string> taken() { return std::exchange(notes, {}); }
    using Notes = std::vector<std::string>;

    TestLoop loop;
    Ref<FakeClient> client = make<FakeClient>();
    Ref<GameProvider> provider = make<GameProvider>();
    Notes notes;
};

TEST_F(ProviderTest, requestsCarryTheSharedHeadersAndTheirOwn) {
    SendHeaders extra;
    // A request's own headers win over the shared ones, so the session becomes "other". The method
    // name comes from the call and can't be replaced this way.
    extra.setSessionId("other");
    extra.setMethodName("not this");
    provider->send("getTables", {{"count", 2}}, extra).execute();
    const Json headers = client->sent[0]->headers().getHeaders();
    EXPECT_EQ(headers["session_id"].text(), "other");
    EXPECT_EQ(headers["method_name"].text(), "getTables");
    EXPECT_EQ(headers["correlation_id"].text(), client->sent[0]->correlationID());
    EXPECT_EQ(client->sent[0]->correlationID().rfind("someString_userId_", 0), 0u);
    EXPECT_EQ(toJson(client->sent[0]->message()), "{\"count\":2}");
    EXPECT_EQ(client->sent[0]->destination(), "game_provider");
    // Without parameters the message is still an empty object.
    provider->getTableBlinds().execute();
    EXPECT_EQ(toJson(client->sent[1]->message()), "{}");
}

TEST_F(ProviderTest, answersEndTheirRequestOnce) {
    struct Case {
        const char* status;
        const char* body;
        const char* note;
    };
    // An empty status counts as success just like "ok". An error status gives error 5 whatever the
    // body says, and a body that can't be read gives error 3 despite its "ok".
    for (const auto& [status, body, note] :
         {Case{"ok", R"({"smallest":5})", "result {\"smallest\":5}"},
          Case{"", R"({"other":5})", "result {\"smallest\":1}"}, Case{"ok", "{}", "result none"},
          Case{"ERROR", "{}", "error 5"}, Case{"ok", "{a}", "error 3"}}) {
        const std::string id = noted<Blinds>(provider->getTableBlinds()).execute()->correlationID();
        answer(id, status, body);
        // The same answer again must find no request waiting. A second note would make the
        // comparison fail.
        answer(id, status, body);
        EXPECT_EQ(taken(), Notes{note}) << body;
    }
    const auto request = noted<Blinds>(provider->getTableBlinds()).execute();
    provider->onMessage({.headers = Json::object(), .correlationId = request->correlationID()}, "{}", {});
    EXPECT_EQ(taken(), Notes{"error 5"}); // no status is a failure
}

TEST_F(ProviderTest, whatAProcessorThrowsFailsTheRequest) {
    RequestBuilder request = provider->getTableBlinds();
    // Turns the answer into a double, so handlers added after it take a double: 5 becomes 10.
    request.setResultProcessor<Blinds>([](const Blinds* blinds) {
        if (!blinds) throw Error("nothing");
        return blinds->smallest * 2;
    });
    request.addResultHandler<double>(
        unowned([this](const double* value) { notes.push_back(std::to_string(*value)); }));
    request.addErrorHandler(
        unowned([this](const OperationError& error) { notes.push_back(error.message()); }));
    const std::string first = request.execute()->correlationID();
    answer(first, "ok", R"({"smallest":5})");
    EXPECT_EQ(taken(), Notes{"10.000000"});
    RequestBuilder second = provider->getTableBlinds();
    second.setResultProcessor<Blinds>([](const Blinds*) -> double { throw Error("nothing"); })
        .addErrorHandler(unowned([this](const OperationError& error) {
            notes.push_back(std::to_string(error.errorID()) + " " + error.message());
        }));
    // The empty object reaches the processor as null. What it throws doesn't escape to the caller
    // but becomes error 6 with the thrown text.
    answer(second.execute()->correlationID(), "ok", "{}");
    EXPECT_EQ(taken(), Notes{"6 nothing"});
}

TEST_F(ProviderTest, handlersOfOneRequestTakeOneClass) {
    RequestBuilder request = noted<Blinds>(provider->getTableBlinds());
    // The first handler settled on Blinds, so one for another class is refused when it is added.
    // The request stays usable with the handler it had.
    EXPECT_THROW(request.addResultHandler<Json>([] {}), Error);
    answer(request.execute()->correlationID(), "ok", R"({"smallest":5})");
    EXPECT_EQ(taken(), Notes{"result {\"smallest\":5}"});
}

TEST_F(ProviderTest, requestsWaitInWholeSeconds) {
    // Fractions are cut off, so 2.9 waits two seconds. They are counted from the sending after the
    // one-second delay, not from execute.
    noted<Json>(provider->getTableBlinds()).delay(1).timeOut(2.9).execute();
    loop.advance(999);
    EXPECT_TRUE(client->sent.empty());
    loop.advance(1);
    ASSERT_EQ(client->sent.size(), 1u);
    const std::string id = client->sent[0]->correlationID();
    loop.advance(1999);
    EXPECT_EQ(taken(), Notes{});
    loop.advance(1);
    EXPECT_EQ(taken(), Notes{"time-out"});
    // After its time-out an ordinary request is over, and a late answer isn't noted.
    answer(id, "ok", "{}");
    EXPECT_EQ(taken(), Notes{});

    // One that can be sent again also hears a late answer.
    const auto again = noted<Json>(provider->getTableBlinds()).timeOut(1).isDisposable(false).execute();
    // While it is still waiting it can't be started again. After its time-out and the late answer
    // it can.
    EXPECT_THROW(again->execute(), Error);
    loop.advance(1000);
    answer(again->correlationID(), "ok", "{}");
    EXPECT_EQ(taken(), (Notes{"time-out", "result none"}));
    again->execute();
    // Destroying it stops the timer as well: five seconds later there is no time-out note.
    again->destroy();
    loop.advance(5000);
    EXPECT_EQ(taken(), Notes{});
}

TEST_F(ProviderTest, pushesReachTheListenersOfTheirKeyAndTopic) {
    const auto listen = [&](ListenerBuilder listener, const std::string& name) {
        listener.addResultHandler<Blinds>(unowned([this, name](const Blinds*) { notes.push_back(name); }))
            .execute();
    };
    listen(provider->roomTablesUpdateListener("HOLDEM", "REGULAR", "SMALL"), "room");
    // The text "2" reaches the same listener as the number 2.
    push("2", "{}", "HOLDEM_REGULAR_SMALL");
    EXPECT_EQ(taken(), Notes{"room"});
    listen(provider->globalTablesUpdateListener(), "all");
    listen(provider->globalTablesUpdateListener(), "all too");
    push(2, "{}", "HOLDEM_REGULAR_SMALL");
    // Listeners without a topic are served before those of the topic, even though "room" was added
    // first. Within a group the order of adding holds.
    EXPECT_EQ(taken(), (Notes{"all", "all too", "room"}));
    // A push without a topic passes by the listener that asked for one.
    push(2, "{}");
    EXPECT_EQ(taken(), (Notes{"all", "all too"}));
    // Listeners of the same key share one class, and these already take Blinds.
    EXPECT_THROW(provider->globalTablesUpdateListener().addResultHandler<Json>(Callback<const Json*>([] {})),
                 Error);
}

TEST_F(ProviderTest, aSharedListenerHasOneProcessor) {
    const auto listen = [&] {
        provider->gameUpdateListener(5)
            .setResultProcessor<Blinds>([](const Blinds* blinds) { return blinds->smallest * 2; })
            .addResultHandler<double>(
                unowned([this](const double* value) { notes.push_back(std::to_string(*value)); }))
            .execute();
    };
    listen();
    // The lambda is written once, so both calls pass the same closure type and the second is
    // accepted. The value is still doubled once for each handler: 5 gives 10, not 20.
    listen();
    // This lambda has the same signature but is a type of its own, and the listener already has a
    // processor.
    EXPECT_THROW(provider->gameUpdateListener(5).setResultProcessor<Blinds>(
                     [](const Blinds* blinds) { return blinds->smallest * 3; }),
                 Error);
    push(3, R"({"smallest":5})", "GameTable_5");
    EXPECT_EQ(taken(), (Notes{"10.000000", "10.000000"}));
}

TEST_F(ProviderTest, earlyPushesWaitForAListenerThatAsksForThem) {
    const auto recorder = make<LogRecorder>();
    const auto logs = make<LogManager>();
    logs->threshold = LogLevel::DEBUG;
    logs->addTarget(recorder);
    provider->logger = logs->createLogger("provider");
    // Nobody listens for key 4 yet, so both pushes are kept. That is no reason for a warning,
    // unlike the answer below, whose request doesn't exist.
    push(4, "{\"smallest\":1}");
    push(4, "{\"smallest\":2}");
    answer("someString_userId_1", "ok", "{\"smallest\":3}"); // late, for nobody
    std::size_t warnings = 0;
    for (const std::string& line : recorder->lines) {
        EXPECT_EQ(line.find("smallest"), std::string::npos) << "what it says is private: " << line;
        // A log line starts with the number of its level, so this adds 1 for a warning and 0 for
        // the rest.
        warnings += line.starts_with(std::to_string(static_cast<int>(LogLevel::WARN)) + " ");
    }
    EXPECT_EQ(warnings, 1u) << "who listens to pushes may still come";
    const auto listen = [&](bool fromCache) {
        provider->gamePlayerCardsUpdateListener()
            .addResultHandler<Blinds>(unowned([this](const Blinds* cards) {
                notes.push_back(toJson(*cards));
                throw Error("can't be handled"); // the next is heard all the same
            }))
            .fromCache(fromCache)
            .execute()
            ->destroy();
    };
    // Without asking for the kept pushes it gets none, and they stay for the next listener.
    listen(false);
    EXPECT_EQ(taken(), Notes{});
    // Both come in the order of their arrival although the handler throws on the first. Reading
    // them uses them up, so the next listener finds nothing.
    listen(true);
    EXPECT_EQ(taken(), (Notes{"{\"smallest\":1}", "{\"smallest\":2}"}));
    listen(true);
    EXPECT_EQ(taken(), Notes{});
}

TEST_F(ProviderTest, aLostConnectionFailsEverythingOnce) {
    noted<Json>(provider->getTableBlinds()).execute();
    noted<Json>(provider->getTableBlinds())
        .addErrorHandler(unowned([this] { noted<Json>(provider->getTableTypes()).execute(); }))
        .execute();
    provider->gameUpdateListener(5)
        .addResultHandler<Json>(unowned([this] { notes.push_back("push"); }))
        .execute();
    // The client is closed before the provider is told, so the request made during the clean-up
    // already finds no connection.
    client->isOpen = false;
    provider->disconnect();
    EXPECT_EQ(taken(), (Notes{"error 2", "error 2", "error 2"}));
    // The listener went with the connection, and a minute later no timer of the three failed
    // requests has added a time-out.
    push(3, "{}", "GameTable_5");
    loop.advance(60000);
    EXPECT_EQ(taken(), Notes{});
}

} // namespace
