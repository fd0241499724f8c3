#include <cmath>

#include "GameServer.h"
#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Loop.h"

namespace poker::server {

namespace {

constexpr int CHIPS = 0;

// What the house gives again and again.
struct HouseBonus {
    const char* name;
    int minutes; // from one to the next
    std::vector<int> chips;
};
const HouseBonus BONUSES[] = {{"HOUR", 60, {500}},
                              {"DAILY", 24 * 60, {1000, 1500, 2000, 3000, 4000, 5000}}, // by visits in a row
                              {"LOYALTY", 24 * 60, {2500}},
                              {"PAUPER", 24 * 60, {2500}}};

const HouseBonus& asked(const Call& call) {
    const std::string name = call.request.body["bonusName"].text();
    for (const HouseBonus& bonus : BONUSES) {
        if (bonus.name == name) return bonus;
    }
    throw Error("no bonus " + name);
}

std::string lastTime(const Player& player, const HouseBonus& bonus) {
    const auto found = player.collectedBonuses.find(bonus.name);
    return found == player.collectedBonuses.end() ? "" : isoDate(found->second);
}

Json getBonusConfig(const Call& call) {
    const HouseBonus& bonus = asked(call);
    Json::Array prizes;
    for (const int chips : bonus.chips)
        prizes.push_back(money(CHIPS, chips));
    if (std::string_view(bonus.name) == "DAILY")
        prizes.push_back(Json::object({{"type", "WHEEL_SPIN"}, {"wheelType", "FREE"}}));
    return Json::object(
        {{"bonusConfig", Json::object({{"timePeriod", bonus.minutes}, {"bonusList", prizes}})},
         {"lastTimeCollected", lastTime(signedIn(call), bonus)}});
}

// Who asks again because the answer was lost learns when he collected it, and isn't paid twice.
Json collectBonus(const Call& call) {
    Player& player = signedIn(call);
    const HouseBonus& bonus = asked(call);
    // To the second, as the client knows it: it must not offer what isn't due here.
    const double now = std::floor(Loop::current().wallTime() / 1000) * 1000;
    const auto last = player.collectedBonuses.find(bonus.name);
    const bool isDue =
        last == player.collectedBonuses.end() || now >= last->second + bonus.minutes * 60'000.0;
    if (!isDue) return Json::object({{"lastTimeCollected", lastTime(player, bonus)}});
    player.collectedBonuses[bonus.name] = now;
    const int chips = bonus.chips.front(); // every visit here is the first in a row
    player.chips() += chips;
    call.server.tables->tellAccount(player);
    return Json::object({{"lastTimeCollected", lastTime(player, bonus)}, {"bonus", money(CHIPS, chips)}});
}

} // namespace

const std::vector<OperationRow>& bonusOperations() {
    static const std::vector<OperationRow> rows{
        {"poker_user_provider", "getBonusConfig", getBonusConfig},
        {"poker_user_provider", "collectBonus", collectBonus},
    };
    return rows;
}

} // namespace poker::server
