#pragma once

#include <sys/socket.h>
#include <sys/wait.h>

#include <array>
#include <optional>

#include "support/PlayedProgram.h"

namespace poker {

// Both ends of a wire between two processes. Each message arrives whole.
class Wire {
public:
    explicit Wire(int socket) : socket_(socket) {}
    Wire(Wire&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}
    ~Wire() { end(); }
    void end() {
        if (socket_ >= 0) close(std::exchange(socket_, -1));
    }
    void send(const std::string& message) const {
        if (::send(socket_, message.data(), message.size(), MSG_NOSIGNAL) < 0) throw Error("Nobody listens");
    }
    // None yet. Throws an Error when the other process has ended.
    std::optional<std::string> take() const { return receive(MSG_DONTWAIT); }
    std::string await() const { return *receive(0); }

private:
    std::optional<std::string> receive(int flags) const {
        char message[1 << 16];
        const ssize_t size = recv(socket_, message, sizeof message, flags);
        if (size == 0) throw Error("The other process has ended");
        return size < 0 ? std::nullopt : std::optional(std::string(message, static_cast<std::size_t>(size)));
    }

    int socket_;
};

// Somebody's client in a process of its own, as the test sees it.
struct Guest {
    Wire wire;
    pid_t process;
    server::Player* player = nullptr;
};

// Three people with a client and an account each, and the server that they play on. They do what they are
// told, and answer.
class Company {
public:
    // Carries an order out in that person's process. All of them know "errors": what was thrown so far.
    using Obey = std::string (*)(PlayedProgram& game, const std::string& order);

    explicit Company(Obey obey) : guests{invite(obey), invite(obey), invite(obey)} {
        clock->speed = 2; // the clients run faster: a turn's time doesn't end
        for (const Guest& guest : guests)
            guest.wire.send(std::to_string(server->httpPort()));
        const auto ids = tellAll("sign in");
        for (std::size_t i = 0; i < guests.size(); ++i)
            guests[i].player = server->world.playerByGlobalId(ids[i]);
    }
    ~Company() {
        for (Guest& guest : guests)
            guest.wire.end(); // all of them: each process knows the wires of those before it
        for (const Guest& guest : guests)
            waitpid(guest.process, nullptr, 0);
    }
    Company(const Company&) = delete;

    bool waitFor(const std::function<bool()>& condition, double seconds) {
        const double end = loop.time() + 1000 * seconds;
        while (!condition()) {
            if (loop.time() > end) return false;
            loop.step(1000);
        }
        return true;
    }
    // Returns the answer. What needs the server to be carried out is told, the rest is asked: the server
    // stands still meanwhile, so that nobody's turn ends on a busy machine.
    std::string tell(const Guest& guest, const std::string& order) {
        guest.wire.send(order);
        return hear(guest);
    }
    static std::string ask(const Guest& guest, const std::string& order) {
        guest.wire.send(order);
        return checked(guest.wire.await());
    }
    std::array<std::string, 3> tellAll(const std::string& order) {
        for (const Guest& guest : guests)
            guest.wire.send(order);
        return {hear(guests[0]), hear(guests[1]), hear(guests[2])};
    }

    // Their processes begin before there is anything to share.
    std::array<Guest, 3> guests;
    Ref<HastyClock> clock = make<HastyClock>();
    Loop loop{clock};
    Ref<server::GameServer> server = startServer(0.2);

private:
    std::string hear(const Guest& guest) {
        std::optional<std::string> answer;
        if (!waitFor([&] { return (answer = guest.wire.take()).has_value(); }, 240))
            throw Error("A client says nothing");
        return checked(*answer);
    }
    static std::string checked(const std::string& answer) {
        if (answer.starts_with("can't ")) throw Error(answer);
        return answer;
    }

    static Guest invite(Obey obey) {
        const int brokerPort = RealBroker::instance().port();
        int ends[2];
        if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0) throw Error("No wire");
        const pid_t process = fork();
        close(ends[process ? 1 : 0]);
        if (process) return {Wire(ends[0]), process};
        try {
            const Wire wire(ends[1]);
            PlayedProgram game(brokerPort, std::stoi(wire.await()));
            serve(game, wire, obey);
        } catch (const std::exception&) { // the test has ended
        }
        _exit(0);
    }
    // Until nobody tells him any more.
    [[noreturn]] static void serve(PlayedProgram& game, const Wire& wire, Obey obey) {
        while (true) {
            std::optional<std::string> order;
            game.waitFor([&] { return (order = wire.take()).has_value(); }, INFINITY);
            try {
                wire.send(*order == "sign in"  ? signIn(game)
                          : *order == "errors" ? errorsOf(game)
                                               : obey(game, *order));
            } catch (const std::exception& error) {
                wire.send("can't " + *order + ": " + error.what());
            }
        }
    }
    static std::string signIn(PlayedProgram& game) {
        game.clock->speed = 3; // all three ask at once: the server takes its time
        game.signIn();
        game.clock->speed = 10;
        return std::string(game.get<player::UserApplicationModel>()->globalUserId());
    }
    static std::string errorsOf(const PlayedProgram& game) {
        std::string all = "errors: ";
        for (const std::string& error : game.errors)
            all += error + "\n";
        return all;
    }
};

} // namespace poker
