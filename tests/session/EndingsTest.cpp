/*
 * Checks how a session fails to start and how it ends: refused sign-ins, missing keep-alives,
 * pushes from the server, refused topics, and brokers or lookups that don't answer. The steps are
 * run one by one in the order they depend on, with the lookup before the connection and the
 * connection before the sign-in. Answers are scripted with play(), which queues them per method,
 * and time-outs are reached by moving the test's clock.
 */
#include <gtest/gtest.h>

#include "connection/providers/GameProvider.h"
#include "foundation/errors/StartupErrors.h"
#include "player/user/PokerUserService.h"
#include "session/popups/ISessionPopups.h"
#include "session/sequences/ServerReconnectCommand.h"
#include "support/FakeBroker.h"
#include "support/HttpServer.h"
#include "support/TestSession.h"

using namespace poker;
using namespace poker::connection;
using namespace poker::session;
using connection::ServerEvent;
using foundation::ServerError;

namespace {

// Stands in for the session's windows and keeps the last one shown as text, so a push can be
// awaited by comparing a string.
struct Popups : Object, session::ISessionPopups {
    void showGameBan(const UserGameBannedContract& ban) override { shown = "ban " + ban.banReasonTag; }
    void showTechnicalWorks() override { shown = "works"; }
    std::string shown;
};

TEST(Endings, aRefusedSignInSaysWhy) {
    TestSession session;
    ASSERT_EQ(session.run<PrepareRemoteServiceCommand>(), 0);
    ASSERT_EQ(session.run<ServerConnectCommand>(), 0);
    EXPECT_EQ(session.run<ServerConnectCommand>(), ServerError::SERVER_CONNECT); // there is one already
    // An error of 0 means that he is in. A sessionID of one blank counts as none, and the status
    // in capitals beside a valid sessionID doesn't keep him out.
    for (const auto& [body, error] : std::vector<std::pair<std::string, int>>{
             {R"({"status":"technical_work"})", ServerError::TECHNICAL_WORK},
             {R"({"banAttributes":{"banReasonTag":"spam"}})", ServerError::USER_GAME_BANNED},
             {R"({"sessionID":" "})", ServerError::INVALID_SESSION_ID},
             {R"({"sessionID":"s","status":"TECHNICAL_WORK"})", 0}}) {
        session.server->play({.method = "authUser", .body = parseJson(body)});
        EXPECT_EQ(session.run<ServerAuthCommand>(), error) << body;
    }
    // Registration is tried three times. Two failures and then an answer succeed; three failures
    // give REGISTER.
    session.server->play({.method = "register", .times = 2, .isFailed = true});
    session.server->play({.method = "register", .body = Json::object()});
    EXPECT_EQ(session.run<ServerRegisterCommand>(), 0);
    session.server->play({.method = "register", .times = 3, .isFailed = true});
    EXPECT_EQ(session.run<ServerRegisterCommand>(), ServerError::REGISTER);
    // The key goes out with the requests above and must not turn up in the log.
    for (const std::string& line : session.log())
        EXPECT_EQ(line.find("the-auth-key"), std::string::npos);
}

TEST(Endings, aServerThatFallsSilentEndsTheSession) {
    TestSession session;
    session.properties->setProperty("keepAliveDelaySeconds", 5);
    session.properties->setProperty("keepAliveTimeOutSeconds", 3);
    session.signIn();
    int silences = 0, ends = 0;
    session.bus().listen(ServerEvent::KEEP_ALIVE_TIME_OUT, unowned([&] { ++silences; }));
    session.bus().listen(ServerEvent::INVALID_SESSION, unowned([&] { ++ends; }));
    session.settle(); // the first is answered
    const auto silentFor = [&](double milliseconds) {
        session.server->play({.method = "keepAlive", .times = -1, .isDropped = true});
        // Goes second by second and lets messages through after each, since one leap of the clock
        // would leave requests and time-outs no room to follow each other.
        for (double passed = 0; passed < milliseconds; passed += 1000) {
            session.advance(1000);
            session.settle();
        }
    };
    // The delay of 5 s and three time-outs of 3 s end at 14 s, and the fourth would come at 17 s.
    // So 16 s show three silences, and 2 s more bring the fourth, which ends the session.
    silentFor(16'000); // a delay, and three time-outs
    EXPECT_EQ(silences, 3);
    EXPECT_EQ(ends, 0);
    silentFor(2000);
    EXPECT_EQ(silences, 4);
    EXPECT_EQ(ends, 1);
}

TEST(Endings, theServerEndsTheSessionByPushes) {
    TestSession session;
    const auto popups = make<Popups>();
    // Mapped before the sign-in and the listeners, so that they find this object and not the real
    // windows.
    session.injector().map<session::ISessionPopups>().toValue(popups);
    session.signIn();
    session.get<SessionListeners>()->start();
    const auto push = [&](int key, const Json& body) {
        session.server->push(*session.server->world.playerByGlobalId(session.account->id),
                             "PokerUserProvider", key, body);
    };
    push(31, Json::object({{"minutes", 5}}));
    EXPECT_TRUE(session.loop.waitFor([&] { return popups->shown == "works"; }));
    push(3, Json::object({{"banReasonTag", "spam"}, {"banDate", "2030-01-01T00:00:00Z"}}));
    EXPECT_TRUE(session.loop.waitFor([&] { return popups->shown == "ban spam"; }));

    // Mapped just before the last push, so the earlier two can't run the command; once() allows it
    // a single run.
    session.events().map(ServerEvent::DESTROY_SESSION).toCommand<DestroySessionCommand>().once();
    push(29, Json::object({{"message", "elsewhere"}}));
    EXPECT_TRUE(session.loop.waitFor([&] { return !session.connection().isConnected(); }));
    EXPECT_TRUE(session.loop.waitFor([&] { return session.server->requests["logout"] == 1; }));
}

TEST(Endings, topicsAreBoundOnceAndRefusalsEndOnlyThem) {
    TestSession session;
    session.signIn();
    std::vector<std::string> notes;
    const auto provider = session.connection().getProvider<GameProvider>();
    // Notes the name on success and the name with the error's number on refusal. The name is
    // copied into the handlers because they run after this call has returned.
    const auto noted = [&](TopicBuilder topic, const std::string& name) {
        topic.addResultHandler(unowned([&notes, name] { notes.push_back(name); }))
            .addErrorHandler(unowned([&notes, name](const OperationError& error) {
                notes.push_back(name + " " + std::to_string(error.errorID()));
            }))
            .execute();
    };
    const auto expect = [&](const std::vector<std::string>& expected) {
        // The result of the wait isn't needed: if a note is missing, the comparison fails and
        // prints what there is. The exchange empties the list for the next step.
        session.loop.waitFor([&] { return notes.size() >= expected.size(); });
        EXPECT_EQ(std::exchange(notes, {}), expected);
    };
    noted(provider->subscribeOnTourneyStatusTopic(), "bound");
    noted(provider->subscribeOnTourneyStatusTopic(), "again");
    // The second request is refused at once, while the first still waits for the broker. That is
    // why "again 8" comes before "bound".
    expect({"again 8", "bound"});
    int pushes = 0;
    provider->sngStatusListener().addResultHandler<Json>(unowned([&] { ++pushes; })).execute();
    session.server->pushToTopic("tourneys", "GameProvider", 16, Json::object({{"status", 1}}));
    EXPECT_TRUE(session.loop.waitFor([&] { return pushes == 1; }));
    noted(provider->unSubscribeOnTourneyStatusTopic(), "unbound");
    expect({"unbound"});

    session.server->broker().setExchangeOpen(false);
    noted(provider->subscribeOnTourneyStatusTopic(), "refused");
    expect({"refused 7"});
    // A topic that was refused can still be unsubscribed, and it can be bound again once the
    // exchange is open.
    noted(provider->unSubscribeOnTourneyStatusTopic(), "unbound");
    expect({"unbound"});
    session.server->broker().setExchangeOpen(true);
    // AMQP keeps such names in short strings of at most 255 bytes. The 256 must fail alone: the
    // subscription after it goes through on the same connection.
    provider->subscribe(std::string(256, 'x')).execute(); // more than a topic's name can hold
    noted(provider->subscribeOnTourneyStatusTopic(), "bound");
    expect({"bound"});
}

TEST(Endings, aConnectionThatDoesNotOpenInTimeIsGivenUp) {
    TestSession session;
    const auto slow = make<FakeBroker>();
    // Claims connection.open (10.40 in AMQP) and sends no reply, so the handshake stops just
    // before its end.
    slow->answer = [](std::uint16_t, std::uint32_t method) { return method == amqp::methodId(10, 40); };
    session.properties->setProperty("serverPort", slow->address().port);
    ASSERT_EQ(session.run<PrepareRemoteServiceCommand>(), 0);
    Text failure;
    session.get<RemoteService>()->connect().otherwise(
        unowned([&](const Ref<Error>& error) { failure = error->message(); }));
    // The clock may move only after the request is out, so that the time-out hits a handshake
    // already under way.
    ASSERT_TRUE(session.loop.waitFor([&] { return slow->count("0 10.40") == 1; }));
    session.advance(10'000);
    EXPECT_EQ(failure, "connection_time_out");
    EXPECT_TRUE(session.loop.waitFor([&] { return !slow->isConnected(); }));
    // Without the handler the broker answers as usual. That the connection now succeeds shows that
    // nothing of the abandoned attempt stands in its way.
    slow->answer = {};
    EXPECT_EQ(session.run<ServerConnectCommand>(), 0);
}

TEST(Endings, aLookupThatFindsNoQueueFailsTheStart) {
    TestSession session;
    session.properties->setProperty("remoteService", "http://127.0.0.1:1/lookup");
    EXPECT_EQ(session.run<PrepareRemoteServiceCommand>(), ServerError::SERVER_CONNECT);
    // Without the lookup's result there is nothing to connect to, so this step fails too and
    // doesn't hang.
    EXPECT_EQ(session.run<ServerConnectCommand>(), ServerError::SERVER_CONNECT);
    HttpServer refusing; // it answers nothing
    session.properties->setProperty("remoteService", refusing.url("/lookup"));
    EXPECT_EQ(session.run<PrepareRemoteServiceCommand>(), ServerError::PLAYER_REFUSED);
}

} // namespace
