// Plays a broker and a game server gone mad against the whole way from the socket to the handlers.
//     build/check/tests/line_fuzzer [SECONDS] [FIRST-SEED]
// Each seed is one connection. What the sanitizers, an uncaught error, a request that doesn't end exactly
// once, a failure without a reason in the log or growing memory find ends the run and names the seed.
#include <sanitizer/common_interface_defs.h>

#include <chrono>
#include <cstdio>
#include <random>

#include "connection/ConnectionService.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "connection/records/SessionContracts.h"
#include "player/user/records/UserProfileContract.h"
#include "support/FakeBroker.h"
#include "support/TestContext.h"
#include "video/records/StreamContract.h"

extern "C" std::size_t __sanitizer_get_current_allocated_bytes(); // in no header of g++

using namespace poker;
using namespace poker::connection;

namespace {

// Global because the callback for the sanitizers takes no arguments and still has to name the
// connection that was being played.
std::uint32_t seed = 0;

// Ends the process at once, without destructors, so that a broken session can't fail again while
// it is taken apart. That also skips the usual flush of the output, hence the explicit one.
[[noreturn]] void fail(const std::string& reason, const std::vector<std::string>& log = {}) {
    std::printf("seed %u: %s\n", seed, reason.c_str());
    for (const std::string& line : log)
        std::printf("    %s\n", line.substr(0, 200).c_str());
    std::fflush(stdout);
    std::_Exit(1);
}

// All that is random about a connection comes from this one generator, in the order in which it is
// asked. A seed therefore repeats its connection, but a draw added or removed anywhere changes all
// that follow it.
class Chaos {
public:
    explicit Chaos(std::uint32_t start) : random_(start) {}

    // Gives 0 to limit - 1. The limit must not be 0, as it is a divisor.
    std::uint32_t below(std::uint32_t limit) { return random_() % limit; }
    bool chance(std::uint32_t percent) { return below(100) < percent; }
    // The list must not be empty. The result refers into it, so with a list written in the call it
    // has to be copied in the same statement.
    template <class T>
    const T& pick(const std::vector<T>& from) {
        return from[below(static_cast<std::uint32_t>(from.size()))];
    }

    // The length stays below the limit: noise(20) gives 0 to 19 bytes, of any value and not
    // necessarily valid UTF-8.
    std::string noise(std::uint32_t longest) {
        std::string bytes(below(longest), '\0');
        for (char& byte : bytes)
            byte = static_cast<char>(random_());
        return bytes;
    }
    Json value(int depth = 0) {
        // The last two kinds contain further values and are open only down to depth 3. At depth 4
        // just the seven flat ones remain, which is what ends the recursion.
        switch (below(depth < 4 ? 9 : 7)) {
            case 0: return {};
            case 1: return chance(50);
            case 2: return static_cast<int>(random_());
            case 3: return pick<double>({0, -1, 12, 1e308, -1e308, 4294967296.0, 9.007e15, 0.1});
            // Picked from the edges: 4294967296 is one more than 32 bits can hold, and 1e308 is
            // close to the largest double.
            case 4:
                // Texts that look like numbers try the readers that convert them: one has too many
                // digits for 64 bits, and 1e400 is beyond a double.
                return pick<std::string>(
                    {"", "error", "ERROR", "OK", "12", "3", "999999999999999999999", "1e400", "-0x1"});
            case 5: return noise(20);
            case 6: return std::string(below(3000), 'x');
            case 7: return Json::array({value(depth + 1), value(depth + 1)});
            default: {
                Json object = Json::object();
                // Adds up to four members. A name may be drawn twice, so the object can end up
                // with fewer.
                for (std::uint32_t count = below(5); count > 0; --count)
                    object.set(
                        pick<std::string>({"message", "banDate", "profile", "streams", "nickName", "photoBig",
                                           "userVIPModel", "endDate", "viewers", "name", "tableId"}),
                        value(depth + 1));
                return object;
            }
        }
    }
    Json headers() {
        Json all = Json::object({{"providerName", chance(80) ? "PokerUserProvider" : "GameProvider"},
                                 {"status", pick<std::string>({"OK", "error", ""})},
                                 {"method_name", pick<Json>({3, "3", 29, 31, 77, "getMobileVersion"})}});
        // Each header is spoiled on its own, so several can be wrong at once. Removing comes last
        // and wins over a value just set.
        for (const char* name : {"providerName", "status", "method_name"}) {
            if (chance(8)) all.set(name, value());
            if (chance(5)) all.remove(name);
        }
        if (chance(10)) all.set(noise(30), value());
        return all;
    }
    std::string body() {
        // Up to 3000 opening brackets that are never closed, which tries how deeply the JSON
        // reader nests and what it does at the sudden end.
        if (chance(5)) return std::string(1 + below(3000), chance(50) ? '[' : '{');
        if (chance(5)) return noise(200);
        // The list is built before one entry is picked, so the random value at its end uses up
        // draws even when another entry wins.
        std::string json = pick<std::string>(
            {"{}", "[]", "", R"({"message":"signed in elsewhere"})",
             R"({"banDate":"2026-01-01T00:00:00Z","banReason":"r","banReasonTag":"t"})",
             R"({"userProfile":{"globalUserId":"7","money":1e999},"list":[{"a":1},{"a":null}]})",
             toJson(value())});
        if (chance(30)) damage(json);
        return json;
    }
    // Changes one to three places. Erasing can empty the text, so the loop checks that before each
    // draw of a position, which would otherwise divide by zero.
    void damage(std::string& bytes) {
        for (std::uint32_t count = 1 + below(3); count > 0 && !bytes.empty(); --count) {
            const std::uint32_t at = below(static_cast<std::uint32_t>(bytes.size()));
            switch (below(5)) {
                case 0: bytes[at] = static_cast<char>(random_()); break;
                // Flips a single bit, so the byte is certain to change, which the random byte
                // above can't promise.
                case 1: bytes[at] = static_cast<char>(bytes[at] ^ (1 << below(8))); break;
                // Up to 8 bytes go, and fewer when the end is nearer, as erase stops there.
                case 2: bytes.erase(at, 1 + below(8)); break;
                case 3: bytes.insert(at, noise(8)); break;
                default:
                    bytes[at] = pick<char>({'\0', '\xFF', '\x7F', '\x80', 'F', 'A', 'S', '"', '{', '9'});
                    break;
            }
        }
    }
    // A frame with a sound frame around whatever is in it, so that the damage reaches the readers behind.
    std::string frame(const std::vector<std::string>& requests) {
        // Three of the 60 draws give a frame of an odd type, an odd method or an orderly closing.
        // The other 57 go on to a delivery, so that most of the time is spent on the messages
        // themselves.
        switch (below(60)) {
            case 0:
                return FakeBroker::frame(pick<std::uint8_t>({1, 2, 3, 8, 9}),
                                         static_cast<std::uint16_t>(below(4)), noise(60));
            case 1:
                // The method number is a multiple of ten, from 0 to 70, or one more than that.
                return FakeBroker::method(static_cast<std::uint16_t>(below(3)),
                                          pick<std::uint16_t>({10, 20, 50, 60, 90}),
                                          static_cast<std::uint16_t>(below(8) * 10 + below(2)),
                                          [&](amqp::Writer& writer) { writer.longString(noise(40)); });
            case 2:
                return FakeBroker::closing(static_cast<std::uint16_t>(below(4)), 20, 40, 404, "gone",
                                           amqp::QUEUE_BIND);
            default: break;
        }
        // Two in five deliveries carry the id of a request that was really made, and so may answer
        // it, even twice. Some of the others carry noise, the rest no id. The 1 in the last
        // argument keeps it from being 0.
        std::string message = FakeBroker::delivery(chance(80) ? "mine" : "tourneys", headers(),
                                                   chance(40) && !requests.empty() ? Text(pick(requests))
                                                   : chance(20)                    ? Text(noise(255))
                                                                                   : Text(),
                                                   body(), 1 + below(5000));
        if (chance(4)) { // inside the content header, behind its length
            const std::size_t start = message.find("\xCE\x02") + 8;
            std::string inner = message.substr(start, 60);
            const std::size_t size = inner.size();
            damage(inner);
            // Damage can lengthen or shorten the piece. Bringing it back to its size keeps the
            // lengths in front of it true, so the frame is still accepted and the fault reaches
            // the reader of the header.
            inner.resize(size);
            message.replace(start, size, inner);
        }
        return message;
    }

private:
    std::mt19937 random_;
};

// One session serves all seeds. Service, providers and broker are used again for each connection,
// so anything that a connection leaves behind can show up in a later one.
struct Session {
    // The providers are added once, before the first connection, and stay for all that follow.
    Session() {
        test.injector().map<ConnectionService>().toSingleton();
        service = test.injector().get<ConnectionService>();
        service->setLogger(test.logs->createLogger("line"));
        service->addProvider(provider);
        service->addProvider(game);
    }

    void play(Chaos& chaos) {
        // The search for a reason further down must see only the lines of this connection.
        test.recorder->lines.clear();
        int asked = 0, ended = 0;
        std::vector<std::string> ids;
        // This and the handlers below refer to local counters, so no request may outlive this
        // call. The comparison of asked and ended also guards that.
        const auto onResult = unowned([&] {
            ++ended;
            ++answers;
        });
        service->connect(broker->address(), "mine");
        const auto steps = [&](int count) {
            for (; count > 0; --count)
                test.loop.settle();
        };
        broker->answer = [&](std::uint16_t, std::uint32_t) {
            // In 98 of 100 calls nothing is sent here. Otherwise a frame goes out in the middle of
            // the negotiation, without request ids, as there are no requests yet.
            if (!chaos.chance(2)) return false; // damage during the negotiation
            broker->send(chaos.frame({}));
            return chaos.chance(50);
        };
        // Waits until the broker has counted the method that is looked for, at most 40 rounds. A
        // missing connection ends the wait only after 5 rounds, since it takes some to come about.
        for (int round = 0;
             round < 40 && broker->count("1 60.20") == 0 && (round < 5 || service->isConnected()); ++round)
            steps(1);
        // The function holds this call's chaos and belongs to the negotiation only, so it goes
        // before the listeners and requests are set up.
        broker->answer = nullptr;
        steps(2);
        provider->getListener(3)
            .addResultHandler<UserGameBannedContract>(unowned([this] { ++pushes; }))
            .execute();
        provider->getListener(29)
            .addResultHandler<ErrorMessageContract>(unowned([this] { ++pushes; }))
            .fromCache(chaos.chance(50))
            .execute();
        provider->getListener(3, "tourneys").addResultHandler<Json>(unowned([this] { ++pushes; })).execute();
        game->getListener(3)
            .addResultHandler<video::StreamContractWrapper>(unowned([this] { ++pushes; }))
            .execute();
        provider->subscribe("tourneys").execute();
        // Two requests of each kind: the odd ones read a contract, the even ones plain JSON.
        for (int i = 0; i < 4; ++i) {
            auto request =
                i % 2 ? provider->getMobileVersion().addResultHandler<player::GetMyUserInfoContract>(onResult)
                      : provider->getAwardInfo().addResultHandler<Json>(onResult);
            // Result, error and time-out all count as an end, while only a result counts as an
            // answer.
            request.addErrorHandler(unowned([&] { ++ended; })).addTimeOutHandler(unowned([&] { ++ended; }));
            // The id is taken before the request is sent, so that the frames below can answer it.
            ids.push_back(request.request()->correlationID());
            ++asked;
            request.execute();
        }
        std::string bytes;
        // One to twelve frames are joined into one stream. Damage or a cut made to the whole can
        // then also hit the borders between them.
        for (std::uint32_t count = 1 + chaos.below(12); count > 0; --count)
            bytes += chaos.frame(ids);
        if (chaos.chance(10)) chaos.damage(bytes);
        if (chaos.chance(10)) bytes.resize(chaos.below(static_cast<std::uint32_t>(bytes.size())));
        // Sends 1 to 20000 bytes at a time, so a frame may arrive in pieces or several at once.
        // The loop between the parts lets the client hang up, after which the rest is dropped.
        for (std::string_view rest = bytes; !rest.empty() && broker->isConnected();) {
            const std::size_t part = std::min<std::size_t>(rest.size(), 1 + chaos.below(20'000));
            broker->send(rest.substr(0, part));
            rest.remove_prefix(part);
            steps(1);
        }
        if (chaos.chance(20)) provider->unSubscribe("tourneys").execute();
        if (chaos.chance(20)) broker->hangUp();
        steps(3);
        // Asked before the test itself disconnects, or each connection would count as lost.
        const bool isLost = !service->isConnected();
        bool isExplained = false;
        // A line explains the loss only if something follows the bar. One that ends with "| " has
        // an empty reason and doesn't count.
        for (const std::string& line : test.log())
            isExplained = isExplained || (line.find("connectionError: {0} | ") != std::string::npos &&
                                          !line.ends_with("| "));
        if (isLost && !isExplained) fail("the connection is lost, and the log doesn't say why", test.log());
        // Half of the connections stay for another 31 seconds, so their requests can grow old. The
        // others are closed with requests possibly still open, which then have to end as well.
        if (chaos.chance(50)) test.advance(31'000);
        service->disconnect();
        // Leaves 3 seconds after the disconnect for what is still under way, and only then
        // compares the counts.
        test.advance(3000);
        if (asked != ended)
            fail(std::to_string(asked) + " requests ended " + std::to_string(ended) + " times", test.log());
        if (!test.loop.uncaught.empty()) fail("uncaught " + test.loop.uncaught.front());
        isLost ? ++lost : ++survived;
        // The broker lives on, so its records would pile up over the seeds and look like growing
        // memory.
        broker->heard.clear();
        broker->arguments.clear();
    }

    // Comes first, so it is made before the broker, the service and the providers, and destroyed
    // after them.
    TestContext test;
    Ref<FakeBroker> broker = make<FakeBroker>();
    Ref<ConnectionService> service;
    Ref<PokerUserProvider> provider = make<PokerUserProvider>();
    Ref<GameProvider> game = make<GameProvider>();
    long lost = 0;
    long survived = 0;
    long answers = 0;
    long pushes = 0;
};

} // namespace

// Runs for 600 seconds from seed 1 unless told otherwise. Given a seed, it starts right there,
// which brings a reported connection back without the ones before it.
int main(int count, char** arguments) {
    using Time = std::chrono::steady_clock;
    const auto end = Time::now() + std::chrono::duration<double>(count > 1 ? std::atof(arguments[1]) : 600);
    seed = count > 2 ? static_cast<std::uint32_t>(std::atol(arguments[2])) : 1;
    // A sanitizer ends the process without passing through fail, so the seed has to be printed
    // from here.
    __sanitizer_set_death_callback([] { std::fprintf(stderr, "line_fuzzer: the seed was %u\n", seed); });

    Session session;
    constexpr std::uint32_t ROUND = 2000;
    constexpr std::size_t ALLOWED_GROWTH = 4 << 20;
    std::size_t memory = 0;
    // The time is checked only between connections, so the last one is always played to its end.
    for (std::uint32_t played = 1; Time::now() < end; ++played, ++seed) {
        Chaos chaos(seed);
        session.play(chaos);
        // Memory is looked at after every 2000th connection only, when the session is between two
        // of them.
        if (played % ROUND != 0) continue;
        const std::size_t now = __sanitizer_get_current_allocated_bytes();
        if (memory == 0) memory = now; // all tables and pools are there by now
        // The first measurement stays the base for good, so small leaks add up until they show:
        // 100 bytes for each connection pass the 4 MB after about 42,000 of them.
        if (now > memory + ALLOWED_GROWTH)
            fail("memory has grown from " + std::to_string(memory) + " to " + std::to_string(now));
        if (played % (10 * ROUND) == 0) std::printf("%u connections, %zu KB\n", played, now / 1024);
        std::fflush(stdout);
    }
    std::printf(
        "%ld connections outlived it, %ld were ended with a reason; %ld answers and %ld pushes were read\n",
        session.survived, session.lost, session.answers, session.pushes);
    // The first value stays 0 if the run ended before its 2000th connection.
    std::printf("%zu KB in use, at first %zu KB\n", __sanitizer_get_current_allocated_bytes() / 1024,
                memory / 1024);
}
