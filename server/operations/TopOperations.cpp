#include <algorithm>

#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "player/tops/records/TopContracts.h"

namespace poker::server {

namespace {

// What a ranking counts, plus its period from day to year.
constexpr int RESPECTS = 6;
constexpr int PERIODS[] = {1, 7, 30, 365}; // days

bool isRanking(int topId) {
    return topId >= 0 && topId < 2 * RESPECTS && topId % RESPECTS < static_cast<int>(std::size(PERIODS));
}

Json getTop(const Call& call) {
    constexpr std::size_t LENGTH = 20;
    signedIn(call);
    const int topId = toInt32(call.request.body["topId"].number());
    if (!isRanking(topId)) throw Error("there is no ranking " + std::to_string(topId));
    std::vector<player::UserTopContract> ranking;
    for (const auto& [key, player] : call.server.world.players) {
        const DayCount& count = topId < RESPECTS ? player->chipsWon : player->respectsReceived;
        const double gain = count.sum(PERIODS[topId % RESPECTS]);
        if (gain > 0) ranking.push_back({player->globalUserId, gain});
    }
    std::ranges::sort(ranking, std::greater(), &player::UserTopContract::gain);
    if (ranking.size() > LENGTH) ranking.resize(LENGTH);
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
