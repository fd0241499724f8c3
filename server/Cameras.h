#pragma once

#include <map>
#include <vector>

#include "World.h"
#include "kernel/Loop.h"
#include "video/records/StreamContract.h"

namespace poker::server {

class Dealer;
class GameServer;

// Whose camera is at which table with web-cams. Each sitting has a stream of its own, from its first moment
// on; a computer player's camera runs once somebody has been told of it.
class Cameras : public Object {
public:
    using Streams = std::vector<video::StreamContract>;
    static constexpr std::size_t MOST_IN_LOBBY = 30;

    explicit Cameras(GameServer& server);

    // Of that seat, or of all; none where nobody sits or nobody is filmed.
    Streams at(const Dealer& dealer, int seat = -1);
    // Those that are on, people first; on two addresses.
    Streams forLobby();
    // The player's own camera is on: the lobby hears of it.
    void announce(const Player& player);

private:
    struct Sitting {
        const Player* player = nullptr;
        std::string name;
        bool isLive = false;
    };
    Sitting* sittingAt(const Dealer& dealer, int seat);
    video::StreamContract contractOf(const Dealer& dealer, int seat, const Sitting& sitting) const;
    void addLive(Streams& streams, bool isOfPeople);
    void end(const Sitting& sitting) const;
    void endOldSittings();

    GameServer& server_;
    std::map<std::pair<int, int>, Sitting> sittings_; // by table and seat
    Ref<Timer> rounds_ = make<Timer>(500);
};

} // namespace poker::server
