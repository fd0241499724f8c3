/*
 * Measures how fast messages get from a broker's socket to the program's own records, and sets
 * beside it a bare consume loop and whole requests over a real broker. CannedBroker writes
 * ready-made AMQP frames into a local connection; greet() has to accept that connection before
 * push() can write to it. The first two benchmarks receive the same 500 messages in each
 * iteration, so their items per second can be compared directly. Their pushes come from a second
 * thread, while the benchmark's own thread reads.
 */
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <simdjson.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "NinePlayers.h"
#include "RabbitMq.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "support/TestSession.h"

namespace poker {
namespace {

// Both the bytes of one push() and the loops that wait for them count by this number, so the two
// sides must share it.
constexpr int MESSAGES = 500;

// A method frame is type 1, the channel, the payload behind its 32-bit length, and the end octet
// 0xCE. The payload goes into a string of its own first, because its length has to stand before
// it.
template <class Write>
std::string method(std::uint16_t channel, std::uint16_t classId, std::uint16_t id, Write write) {
    std::string payload, bytes;
    amqp::Writer writer(payload);
    writer.shortInt(classId);
    writer.shortInt(id);
    write(writer);
    amqp::Writer frame(bytes);
    frame.octet(1);
    frame.shortInt(channel);
    frame.longString(payload);
    return bytes + '\xCE';
}

// Content frames have the same envelope: type 2 is the header and type 3 the body. The channel is
// fixed at 1, the one on which greet() confirms the consumer.
std::string part(std::uint8_t type, const std::string& payload) {
    std::string bytes;
    amqp::Writer frame(bytes);
    frame.octet(type);
    frame.shortInt(1);
    frame.longString(payload);
    return bytes + '\xCE';
}

// Says all that a broker says, without listening: a greeting, then pushes when told to.
class CannedBroker {
public:
    CannedBroker() : listener_(::socket(AF_INET, SOCK_STREAM, 0)) {
        address_.sin_family = AF_INET;
        address_.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address_;
        ::bind(listener_, reinterpret_cast<sockaddr*>(&address_), size);
        ::listen(listener_, 1);
        // The address was bound with port 0, so the system chose a free port. Only this call
        // brings it into address_, where port() reads it.
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address_), &size);
    }
    ~CannedBroker() {
        ::close(socket_);
        ::close(listener_);
    }
    int port() const { return ntohs(address_.sin_port); }

    void greet() {
        // Blocks until a client connects. The kernel finishes the handshake for a listening socket
        // by itself, so a client may connect before this call.
        socket_ = ::accept(listener_, nullptr, nullptr);
        // Asks for 8 MiB, so that the writer can run well ahead of the reader; the system may
        // grant less.
        const int room = 8 << 20;
        setsockopt(socket_, SOL_SOCKET, SO_SNDBUF, &room, sizeof room);
        // All replies of the handshake go out at once, without reading a single request: start,
        // tune and open-ok on channel 0, then channel open-ok and consume-ok on channel 1. The
        // client finds each one waiting when it comes to it, so their order must be the order in
        // which it asks.
        send(method(0, 10, 10,
                    [](amqp::Writer& w) {
                        w.shortInt(9);
                        w.table(Json::object());
                        w.longString("PLAIN AMQPLAIN");
                        w.longString("en_US");
                    }) +
             method(0, 10, 30,
                    [](amqp::Writer& w) {
                        // Tune offers at most 2047 channels, frames of up to 131072 bytes, and no
                        // heartbeat, which this broker could not keep up.
                        w.shortInt(2047);
                        w.longInt(131072);
                        w.shortInt(0);
                    }) +
             method(0, 10, 41, [](amqp::Writer& w) { w.shortString(""); }) +
             method(1, 20, 11, [](amqp::Writer& w) { w.longString(""); }) +
             method(1, 60, 21, [](amqp::Writer& w) { w.shortString("tag"); }));
    }
    void push() {
        // Built by the first push of the process and shared by all brokers after it, so later
        // pushes cost only the write.
        static const std::string all = [] {
            const std::string body = ninePlayers();
            std::string header;
            amqp::Writer w(header);
            w.shortInt(60);
            w.shortInt(0);
            // The header announces the size of the whole body, by which the receiver knows when
            // the message is complete. Here one body frame carries all of it.
            w.longLongInt(body.size());
            // Bit 13 of the property flags says that a headers table is present; no other property
            // may follow, since no other bit is set.
            w.shortInt(1 << 13);
            w.table(Json::object({{"providerName", "GameProvider"}, {"method_name", "4"}}));
            const std::string one = method(1, 60, 60,
                                           [](amqp::Writer& d) {
                                               // The same consumer tag that greet() gave in
                                               // consume-ok.
                                               d.shortString("tag");
                                               // All copies bear delivery tag 1, so a receiver
                                               // can't acknowledge them one by one.
                                               d.longLongInt(1);
                                               d.octet(0);
                                               d.shortString("");
                                               d.shortString("queue");
                                           }) +
                                    part(2, header) + part(3, body);
            std::string many;
            for (int i = 0; i < MESSAGES; ++i)
                many += one;
            return many;
        }();
        send(all);
    }

private:
    // The socket blocks, so a write larger than the free buffer waits until the reader has made
    // room. On the reader's own thread it could wait for ever.
    void send(const std::string& bytes) const { (void)!::write(socket_, bytes.data(), bytes.size()); }

    int listener_;
    int socket_ = -1;
    sockaddr_in address_{};
};

// From the socket's bytes to the listener's record, per push with nine players.
void pushToRecord(benchmark::State& state) {
    Loop loop;
    Context context;
    context.injector().map<connection::ConnectionService>().toSingleton();
    const auto service = context.get<connection::ConnectionService>();
    service->setLogger(make<LogManager>()->createLogger("Benchmark"));
    const auto game = make<connection::GameProvider>();
    service->addProvider(game);
    CannedBroker broker;
    service->connect({.host = "127.0.0.1", .port = broker.port()}, "queue");
    // greet() waits in accept() on this same thread, so the connection attempt has to be under way
    // before it.
    loop.step(10);
    broker.greet();
    while (!service->client)
        loop.step(10);
    int received = 0;
    game->gamePlayerCardsUpdateListener()
        .addResultHandler<table::PokerPlayersContract>(
            unowned([&](const table::PokerPlayersContract* players) {
                benchmark::DoNotOptimize(players);
                ++received;
            }))
        .execute();
    for (auto _ : state) {
        std::thread writer([&] { broker.push(); });
        // The reset may follow the writer's start only because the handler runs inside loop.step()
        // on this thread; the plain int relies on that too.
        received = 0;
        // There is no time limit: the iteration ends only when every message has reached the
        // handler.
        while (received < MESSAGES)
            loop.step(100);
        writer.join();
    }
    state.SetItemsProcessed(state.iterations() * MESSAGES);
}
// Real time, because the CPU time of this thread would leave out the writer and the waiting.
BENCHMARK(pushToRecord)->UseRealTime();

// The broker library's own consume, and the JSON library's bare parse of the body.
void pushToParsedBody(benchmark::State& state) {
    CannedBroker broker;
    // The login below blocks until the greeting arrives, so accept() and the replies need a thread
    // of their own.
    std::thread greeter([&] { broker.greet(); });
    amqp_connection_state_t connection = amqp_new_connection();
    amqp_socket_open(amqp_tcp_socket_new(connection), "127.0.0.1", broker.port());
    amqp_login(connection, "/", 0, 131072, 0, AMQP_SASL_METHOD_PLAIN, "a", "b");
    amqp_channel_open(connection, 1);
    // The 1 is no-ack: nothing is sent back per message, which suits a broker that never reads.
    amqp_basic_consume(connection, 1, amqp_cstring_bytes("queue"), amqp_empty_bytes, 0, 1, 0,
                       amqp_empty_table);
    greeter.join();
    simdjson::dom::parser parser;
    for (auto _ : state) {
        std::thread writer([&] { broker.push(); });
        for (int i = 0; i < MESSAGES; ++i) {
            amqp_envelope_t envelope;
            // Lets the library reuse the memory of frames already handled; otherwise it would grow
            // with every message.
            amqp_maybe_release_buffers(connection);
            amqp_consume_message(connection, &envelope, nullptr, 0);
            const auto body = parser.parse(static_cast<const char*>(envelope.message.body.bytes),
                                           envelope.message.body.len);
            benchmark::DoNotOptimize(body.error());
            // Only after the parse, which reads the body from the envelope's memory.
            amqp_destroy_envelope(&envelope);
        }
        writer.join();
    }
    state.SetItemsProcessed(state.iterations() * MESSAGES);
    amqp_destroy_connection(connection);
}
BENCHMARK(pushToParsedBody)->UseRealTime();

// Requests answered by the local game server over the real broker, fifty under way at a time.
void requestsOverTheBroker(benchmark::State& state) {
    TestSession session;
    session.signIn();
    const auto provider = session.connection().getProvider<connection::PokerUserProvider>();
    int underWay = 0;
    std::int64_t answered = 0;
    for (auto _ : state) {
        // Fills up to fifty requests again, so each answer of the last round is replaced by a new
        // question.
        while (underWay < 50) {
            ++underWay;
            provider->getMobileVersion()
                .addResultHandler<Json>(unowned([&] {
                    --underWay;
                    ++answered;
                }))
                .execute();
        }
        const std::int64_t before = answered;
        // One iteration lasts until at least one answer has come; several may come in the same
        // settle().
        while (answered == before)
            session.loop.settle();
    }
    // The handlers refer to local variables, so none may be left waiting when the function
    // returns.
    while (underWay > 0)
        session.loop.settle();
    state.SetItemsProcessed(answered);
}
BENCHMARK(requestsOverTheBroker)->UseRealTime()->MinTime(2);

} // namespace
} // namespace poker
