#pragma once

#include <map>
#include <optional>
#include <vector>

#include "poker/Temper.h"

namespace poker::server {

// Company for those who play alone: accounts like any other, which the server plays itself.
class ComputerPlayers {
public:
    ComputerPlayers(World& world, std::uint64_t seed) : world_(world), random_(seed) {}

    // Somebody who sits nowhere and can pay so much.
    Player& invite(Chips buyIn);
    // He has got up, and may be invited elsewhere. Does nothing for people.
    void dismiss(Player& player);
    // Somebody new, who sits nowhere.
    Player& meet();
    // Those who are known from an earlier start, and sit nowhere yet.
    void recall();
    // Makes this idle player ready to sit down, and lends him chips if he has too few for the buy-in.
    void summon(Player& player, Chips buyIn);
    // None for people.
    const Temper* temperOf(const Player& player) const;
    // What he owns without the loan that he plays with; none without a loan.
    std::optional<double> savingsOf(const Player& player) const;
    // Two of three have always been given something lately, by those who came before them.
    void giveGifts(Player& player) const;

private:
    Player& create();

    World& world_;
    std::mt19937_64 random_;
    std::map<const Player*, Temper> tempers_;
    std::vector<Player*> idle_;
    std::map<const Player*, double> savings_; // of those with a loan
};

} // namespace poker::server
