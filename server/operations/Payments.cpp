#include "Operations.h"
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

void extendVIP(GameServer& server, Player& player, int days) {
    constexpr int VIP_MODEL_UPDATE = 18;
    if (days == 0) return;
    player.vipEnd = std::max(player.vipEnd, Loop::current().wallTime()) + days * 86'400'000.0;
    server.push(player, "PokerUserProvider", VIP_MODEL_UPDATE,
                Json::object({{"vipModel", vipRecord(player)}}));
}

Json vipRecord(const Player& player) {
    if (!isVIP(player)) return {};
    return Json::object(
        {{"endDate", isoDate(player.vipEnd)}, {"rotateCount", 5}, {"availableProfileCount", 3}});
}

} // namespace poker::server
