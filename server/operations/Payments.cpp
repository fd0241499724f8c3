#include "Operations.h"
#include "Progress.h"
#include "kernel/Error.h"
#include "kernel/Loop.h"
#include "kernel/Number.h"

namespace poker::server {

void pay(GameServer& server, Player& player, int currency, double amount) {
    double& balance = player.balances[currency];
    if (balance + amount < 0)
        throw Error("too little of currency " + std::to_string(currency) + " to pay " + numberText(-amount));
    balance += amount;
    server.tables->tellAccount(player, currency);
}

bool isVIP(const Player& player) {
    return player.vipEnd > Loop::current().wallTime();
}

namespace {

// False if he has it already.
bool giveVIPDay(GameServer& server, Player& player) {
    const int today = dayOf(Loop::current().wallTime());
    if (!isVIP(player) || std::exchange(player.vipDay, today) == today) return false;
    player.freeLaunches = VIP_LAUNCHES;
    player.freeProfiles = VIP_PROFILES;
    pay(server, player, CHIPS, VIP_CHIPS);
    return true;
}

void announceVIPDay(GameServer& server, Player& player) {
    constexpr int VIP_BONUS = 23;
    server.push(player, "PokerUserProvider", VIP_BONUS, Json::object({{"vipModel", vipRecord(player)}}));
    count(*server.tables, player, "typeAristocrat");
}

} // namespace

bool beginVIPDay(GameServer& server, Player& player) {
    if (!giveVIPDay(server, player)) return false;
    announceVIPDay(server, player);
    return true;
}

void tellVIP(GameServer& server, const Player& player) {
    constexpr int VIP_MODEL_UPDATE = 18;
    server.push(player, "PokerUserProvider", VIP_MODEL_UPDATE,
                Json::object({{"vipModel", vipRecord(player)}}));
}

void extendVIP(GameServer& server, Player& player, int days, double silence) {
    if (days == 0) return;
    player.vipEnd = std::max(player.vipEnd, Loop::current().wallTime()) + days * 86'400'000.0;
    const auto announce = [&server, &player, isNewDay = giveVIPDay(server, player)] {
        if (isNewDay) announceVIPDay(server, player);
        tellVIP(server, player);
    };
    if (silence == 0) return announce();
    Loop::current().after(silence, bind(&server, announce));
}

Json vipRecord(const Player& player) {
    if (!isVIP(player)) return {};
    return Json::object({{"endDate", isoDate(player.vipEnd)},
                         {"rotateCount", player.freeLaunches},
                         {"availableProfileCount", player.freeProfiles}});
}

} // namespace poker::server
