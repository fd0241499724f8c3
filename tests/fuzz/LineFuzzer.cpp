// Plays a broker that sends what no broker should:  line_fuzzer [SECONDS] [SEED]
//
// A run ends with a report; a crash, a leak or a hang is the sanitizers' to tell.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <fstream>
#include <map>
#include <random>

#include "connection/ConnectionService.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/records/StreamContract.h"
#include "mvc/Context.h"
#include "user/records/UserProfileContract.h"

using namespace poker;
using namespace poker::connection;

namespace {

std::mt19937_64 dice;
std::size_t below(std::size_t end) {
    return dice() % end;
}

std::string frame(std::uint8_t type, std::uint16_t channel, const std::string& payload) {
    std::string bytes;
    amqp::Writer writer(bytes);
    writer.octet(type);
    writer.shortInt(channel);
    writer.longString(payload);
    return bytes + '\xCE';
}
template <class Write>
std::string method(std::uint16_t channel, std::uint16_t classId, std::uint16_t id, Write write) {
    std::string payload;
    amqp::Writer writer(payload);
    writer.shortInt(classId);
    writer.shortInt(id);
    write(writer);
    return frame(1, channel, payload);
}

std::string greeting() {
    return method(0, 10, 10,
                  [](amqp::Writer& w) {
                      w.shortInt(9);
                      w.table(Json::object({{"product", "fuzz"}}));
                      w.longString("PLAIN AMQPLAIN");
                      w.longString("en_US");
                  }) +
           method(0, 10, 30,
                  [](amqp::Writer& w) {
                      w.shortInt(2047);
                      w.longInt(131072);
                      w.shortInt(60);
                  }) +
           method(0, 10, 41, [](amqp::Writer& w) { w.shortString(""); }) +
           method(1, 20, 11, [](amqp::Writer& w) { w.longString(""); }) +
           method(1, 60, 21, [](amqp::Writer& w) { w.shortString("tag"); });
}

Json randomValue(int depth) {
    switch (below(depth > 3 ? 6 : 8)) {
        case 0: return {};
        case 1: return below(2) == 0;
        case 2: return static_cast<double>(below(100));
        case 3: return 1e300 * static_cast<double>(below(10));
        case 4: return std::string(below(40), static_cast<char>('a' + below(26)));
        case 5: return std::to_string(below(50));
        case 6: {
            Json list = Json::array();
            for (std::size_t i = below(4); i > 0; --i)
                list.append(randomValue(depth + 1));
            return list;
        }
        default: {
            static const char* const NAMES[] = {"profile",      "streams", "nickName", "photoBig",
                                                "userVIPModel", "endDate", "viewers",  "rotateCount",
                                                "name",         "tableId"};
            Json object = Json::object();
            for (std::size_t i = below(6); i > 0; --i)
                object.set(NAMES[below(std::size(NAMES))], randomValue(depth + 1));
            return object;
        }
    }
}

void spoil(std::string& bytes) {
    if (bytes.empty()) return;
    switch (below(5)) {
        case 0: bytes[below(bytes.size())] = static_cast<char>(dice()); break;
        case 1: bytes.resize(below(bytes.size())); break;
        case 2: bytes.insert(below(bytes.size()), std::string(below(9), static_cast<char>(dice()))); break;
        case 3: bytes.erase(below(bytes.size()), below(9)); break;
        default: bytes.replace(below(bytes.size()), 4, "\xFF\xFF\xFF\xFF"); break;
    }
}

std::string delivery(const std::string& correlationId) {
    static const char* const PROVIDERS[] = {"GameProvider", "PokerUserProvider", "Nobody"};
    Json headers = Json::object({{"providerName", PROVIDERS[below(3)]}, {"method_name", randomValue(3)}});
    if (below(2) == 0) headers.set("status", randomValue(3));
    if (below(3) == 0) headers.set("method_name", static_cast<double>(below(45)));
    if (below(9) == 0) headers.set("extra", randomValue(0));
    std::string body = toJson(randomValue(0));
    if (below(4) == 0) spoil(body);
    return method(1, 60, 60,
                  [](amqp::Writer& w) {
                      w.shortString("tag");
                      w.longLongInt(1);
                      w.octet(0);
                      w.shortString("zop");
                      w.shortString(below(2) == 0 ? "queue" : "GameTable_5");
                  }) +
           frame(2, 1,
                 [&] {
                     std::string payload;
                     amqp::Writer w(payload);
                     w.shortInt(60);
                     w.shortInt(0);
                     w.longLongInt(below(50) == 0 ? dice() : body.size());
                     w.shortInt(1 << 13 | 1 << 10);
                     w.table(headers);
                     w.shortString(correlationId);
                     return payload;
                 }()) +
           frame(3, 1, body);
}

// What the log says, and how often.
struct Counter final : Object, ILogTarget {
    explicit Counter(std::map<std::string, std::size_t>& counts) : reasons(counts) {}
    void log(std::string_view, LogLevel, std::uint32_t, const Any& message,
             std::span<const Any> params) override {
        std::string line = message.text();
        if (line.starts_with("connectionError")) line += " " + params[0].text();
        std::erase_if(line, [](char c) { return c >= '0' && c <= '9'; });
        ++reasons[line];
    }
    std::map<std::string, std::size_t>& reasons;
};

std::size_t residentKilobytes() {
    std::size_t pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * 4;
}

} // namespace

int main(int count, char** arguments) {
    const double seconds = count > 1 ? std::atof(arguments[1]) : 600;
    dice.seed(count > 2 ? std::strtoull(arguments[2], nullptr, 10) : std::random_device{}());

    Loop loop;
    std::map<std::string, std::size_t> reasons;
    loop.uncaughtError.add(
        [&](const Ref<Error>& error) { ++reasons["uncaught: " + error->message().substr(0, 60)]; });

    const int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    ::bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(listener, 16);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);

    Context context;
    context.injector().map<ConnectionService>().toSingleton();
    const auto service = context.get<ConnectionService>();
    const auto log = make<LogManager>();
    log->addTarget(make<Counter>(reasons));
    service->setLogger(log->createLogger("Fuzzer"));
    const auto game = make<GameProvider>();
    const auto users = make<PokerUserProvider>();
    service->addProvider(game);
    service->addProvider(users);

    std::size_t rounds = 0, answers = 0, atStart = 0;
    const auto start = std::chrono::steady_clock::now();
    const auto passed = [&] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    while (passed() < seconds) {
        service->connect(
            {.host = "127.0.0.1", .port = ntohs(address.sin_port), .login = "a", .password = "b"}, "queue");
        loop.step(5);
        const int socket = ::accept(listener, nullptr, nullptr);
        std::string bytes = greeting();
        if (below(10) == 0) spoil(bytes);
        ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        for (int i = 0; i < 5 && !service->client; ++i)
            loop.step(2);
        for (int i = 0; i < 3; ++i)
            loop.step(1);
        game->gameUpdateListener(5)
            .addResultHandler<foundation::StreamContractWrapper>([&] { ++answers; })
            .execute();
        users->newPrivateMessageListener()
            .addResultHandler<user::GetMyUserInfoContract>([&] { ++answers; })
            .execute();
        bytes.clear();
        for (int i = 0; i < 20; ++i) {
            const auto request = users->getMissedNotifications()
                                     .addResultHandler<user::UserProfileContractWrapper>([&] { ++answers; })
                                     .execute();
            bytes += delivery(below(2) == 0 ? request->correlationID() : "someString_userId_1");
        }
        if (below(3) == 0) spoil(bytes);
        ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        for (int i = 0; i < 4; ++i)
            loop.step(1);
        ::close(socket);
        loop.step(1);
        service->disconnect();
        if (++rounds == 2000) atStart = residentKilobytes();
    }
    std::printf(
        "%zu connections, %zu messages handled, memory %zu kB after 2000 connections, %zu kB at the end\n",
        rounds, answers, atStart, residentKilobytes());
    for (const auto& [reason, times] : reasons)
        std::printf("%zu × %s\n", times, reason.c_str());
}
