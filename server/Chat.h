#pragma once

#include <random>

#include "World.h"
#include "chat/records/ChatContracts.h"
#include "kernel/Loop.h"

namespace poker::server {

class GameServer;

// What players say at the tables and to each other. Computer players answer people, and talk where people
// are.
class Chat : public Object {
public:
    using Message = chat::ChatMessageContract;
    explicit Chat(GameServer& server);

    // He listens at this table, and at no other any more.
    void come(const Player& player, int tableId);
    void leave(const Player& player, int tableId);
    // Who sits there or listens.
    std::vector<const Player*> usersAt(int tableId) const;

    void say(const Player& player, int tableId, const std::string& text, const Player* receiver = nullptr);
    void whisper(Player& player, Player& receiver, const std::string& text);
    // Where the player is heard when he says something; throws an Error when he is at no table.
    int tableOf(const Player& player) const;

    // The oldest first.
    std::vector<Message> saidAt(int tableId) const;
    std::vector<Message> saidBetween(const Player& player, const Player& other) const;
    // With whom he has talked in private; the latest first.
    std::vector<const Player*> partnersOf(const Player& player) const;

    // A moderator takes back the latest line of the player that holds this text. Throws an Error without one.
    void remove(const Player& sender, const std::string& text);

private:
    struct Visit {
        int tableId = 0;
        std::string sessionId; // the visit ends with this session
    };

    const Message& add(int tableId, const Player& sender, const Player* receiver, const std::string& text);
    void answerAtTable(const Player& player, int tableId, const Player* receiver);
    std::string answerTo(const Player& player, const Player& computer);
    std::vector<const Player*> computersAt(int tableId) const;
    void chatter(int tableId, const Player& listener);
    std::map<int, std::vector<const Player*>> listeners() const;
    void tellComingsAndGoings();
    void live();
    // As long as somebody takes to write.
    void afterPause(std::function<void()> work);

    GameServer& server_;
    std::vector<ChatLine>& lines_;
    std::int64_t lastId_;
    std::map<const Player*, Visit> visits_;
    std::map<int, std::vector<const Player*>> known_; // who is at which table, as it was told last
    std::mt19937 random_;
    std::size_t turn_ = 0; // by which lines alternate
    Ref<Timer> rounds_ = make<Timer>(1000);
};

} // namespace poker::server
