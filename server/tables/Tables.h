#pragma once

#include <array>

#include "ComputerPlayers.h"
#include "Dealer.h"

namespace poker::server {

// The small blinds of the cash tables.
constexpr std::array<int, 11> BLINDS{50, 100, 250, 500, 1000, 2500, 5000, 10000, 25000, 50000, 100000};

struct TableSettings {
    std::uint64_t seed = std::random_device{}();
    // How long the dealer and the computer players take: 1 as people do, 0 no time at all.
    double pace = 1;
};

// All cash tables, and who looks on where.
class Tables : public Object {
public:
    Tables(World& world, const TableSettings& settings);

    const TableSettings settings;
    ComputerPlayers computers;
    const std::vector<Ref<Dealer>>& all() const { return dealers_; }
    Dealer& byId(int id) const;             // throws an Error
    Dealer* of(const Player& player) const; // where the player has sat down last; may be none

    // The player opens the table. Clients don't say when they close one: they look at the last two.
    void look(const Player& player, Dealer& dealer);
    bool isWatched(const Dealer& dealer) const;

    // Topic or player, provider, key of the push, body.
    Callback<const std::string&, const std::string&, int, const Json&> toTopic;
    Callback<const Player&, const std::string&, int, const Json&> toPlayer;

    // For the dealers.
    template <class T>
    void tell(const std::string& topic, const char* provider, int key, const T& record) const {
        if (toTopic) toTopic(topic, provider, key, parseJson(toJson(record)));
    }
    template <class T>
    void tell(const Player& player, const char* provider, int key, const T& record) const {
        if (!player.replyQueue.empty()) toPlayer(player, provider, key, parseJson(toJson(record)));
    }
    void tellAccount(const Player& player) const;
    void tellWebCamLobby(const table::TableContract& record) const;
    int nextHand() { return ++hands_; }

    std::mt19937_64& randomness() { return random_; }
    double random(double low, double high) { return std::uniform_real_distribution(low, high)(random_); }
    std::size_t random(std::size_t count) { return random_() % count; }
    bool happens(double chance) { return random(0, 1) < chance; }

private:
    std::mt19937_64 random_;
    std::vector<Ref<Dealer>> dealers_;
    std::map<const Player*, std::array<const Dealer*, 2>> looking_;
    int hands_ = 0;
};

} // namespace poker::server
