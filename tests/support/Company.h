#pragma once

#include <array>

#include "support/OtherProcess.h"
#include "support/PlayedProgram.h"

namespace poker {

// Somebody's client in a process of its own, as the test sees it.
struct Guest {
    OtherProcess process;
    server::Player* player = nullptr;
};

// Three people with a client and an account each, and the server that they play on. They do what they are
// told, and answer.
class Company {
public:
    // Carries an order out in that person's process. All of them know "errors": what was thrown so far.
    using Obey = std::string (*)(PlayedProgram& game, const std::string& order);

    explicit Company(Obey obey) : guests{invite(obey), invite(obey), invite(obey)} {
        for (const Guest& guest : guests)
            guest.process.wire.send(std::to_string(server->httpPort()));
        const auto ids = tellAll("sign in");
        for (std::size_t i = 0; i < guests.size(); ++i)
            guests[i].player = server->world.playerByGlobalId(ids[i]);
    }
    ~Company() {
        for (Guest& guest : guests)
            guest.process.wire.end(); // all of them: each process knows the wires of those before it
        for (Guest& guest : guests)
            waitFor([&] { return guest.process.hasEnded(); }, 60);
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
    // Returns the answer.
    std::string tell(const Guest& guest, const std::string& order) {
        guest.process.wire.send(order);
        return hear(guest);
    }
    std::array<std::string, 3> tellAll(const std::string& order) { return tellEach({order, order, order}); }
    // At once.
    std::array<std::string, 3> tellEach(const std::array<std::string, 3>& orders) {
        for (std::size_t i = 0; i < guests.size(); ++i)
            guests[i].process.wire.send(orders[i]);
        return {hear(guests[0]), hear(guests[1]), hear(guests[2])};
    }

    std::array<Guest, 3> guests; // their processes begin first
    Loop loop{make<SharedClock>()};
    Ref<server::GameServer> server = startServer(0.2);

private:
    std::string hear(const Guest& guest) {
        std::optional<std::string> answer;
        if (!waitFor([&] { return (answer = guest.process.wire.take()).has_value(); }, 240))
            throw Error("A client says nothing");
        if (answer->starts_with("can't ")) throw Error(*answer);
        return *answer;
    }

    static Guest invite(Obey obey) {
        return {OtherProcess([obey](const Wire& wire) {
            PlayedProgram game(RealBroker::instance().port(), std::stoi(wire.await()));
            serve(game, wire, obey);
        })};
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
        game.signIn();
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
