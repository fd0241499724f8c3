#include <algorithm>
#include <cmath>

#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "player/tops/records/TopContracts.h"

namespace poker::server {

namespace {

// What a ranking counts, plus its period from day to year.
constexpr int RESPECTS = 6;
constexpr int PERIODS[] = {1, 6, 22, 240}; // days that are played in each

bool isRanking(int topId) {
    return topId >= 0 && topId < 2 * RESPECTS && topId % RESPECTS < static_cast<int>(std::size(PERIODS));
}

// Made up, yet the same whenever it is asked for.
double gainOf(const Player& player, int topId) {
    const int days = PERIODS[topId % RESPECTS];
    std::uint32_t luck = static_cast<std::uint32_t>(topId);
    for (const char letter : player.globalUserId)
        luck = luck * 31 + static_cast<unsigned char>(letter);
    const double share = 1 + luck % 9973;
    return topId < RESPECTS ? std::floor(share * 2.5) * days : std::ceil(share * days / 2000);
}

// The one who asks is always among them.
Json getTop(const Call& call) {
    constexpr std::size_t LENGTH = 20;
    const int topId = toInt32(call.request.body["topId"].number());
    if (!isRanking(topId)) throw Error("there is no ranking " + std::to_string(topId));
    const Player& asking = signedIn(call);
    std::vector<player::UserTopContract> ranking;
    for (const auto& [key, player] : call.server.world.players) {
        if (player.get() != &asking && !player->globalUserId.empty())
            ranking.push_back({player->globalUserId, gainOf(*player, topId)});
    }
    std::ranges::sort(ranking, std::greater(), &player::UserTopContract::gain);
    if (ranking.size() >= LENGTH) ranking.resize(LENGTH - 1);
    ranking.push_back({asking.globalUserId, gainOf(asking, topId)});
    std::ranges::sort(ranking, std::greater(), &player::UserTopContract::gain);
    player::UserTopWrapperContract answer;
    answer.listUsers = ranking;
    return asJson(answer);
}

} // namespace

const std::vector<OperationRow>& topOperations() {
    static const std::vector<OperationRow> rows{{"poker_user_provider", "getTop", getTop}};
    return rows;
}

} // namespace poker::server
