#include "table/GameInfoService.h"

#include "connection/providers/GameProvider.h"
#include "table/RoomType.h"

namespace poker::table {

Promise<GameInfoService::Blinds> GameInfoService::getTableBlinds() {
    return loadCatalogue<Blinds, BlindsContract>(
        blinds_,
        {.ask = ask(&connection::GameProvider::getTableBlinds),
         .isValid = [](const BlindsContract& answer) { return !answer.tableBlindes.empty(); },
         .take =
             [](const BlindsContract& answer) {
                 Blinds blinds;
                 for (const int blind : answer.tableBlindes)
                     blinds.push_back({static_cast<double>(blind)});
                 return blinds;
             }},
        bind(this, &GameInfoService::setRoomLimits));
}

// Each room has three blinds, only the lowest room has two. If the server has too few, its last one stands
// in.
void GameInfoService::setRoomLimits(const Blinds& blinds) {
    constexpr double LOWEST = 50;
    constexpr std::size_t BLINDS_PER_ROOM = 3;

    Blinds kept;
    std::copy_if(blinds.begin(), blinds.end(), std::back_inserter(kept),
                 [](const BlindModel& blind) { return blind.minBet >= LOWEST; });
    if (kept.empty()) return;
    kept.insert(kept.begin(), kept.front());
    const auto minBet = [&](std::size_t index) { return kept[std::min(index, kept.size() - 1)].minBet; };
    std::size_t first = 0;
    for (RoomType* room : RoomType::all()) {
        room->minBet = minBet(first);
        room->minDeposit = Deposit::MIN_RATIO * minBet(first);
        room->maxDeposit = Deposit::MAX_RATIO * minBet(first + BLINDS_PER_ROOM - 1);
        first += BLINDS_PER_ROOM;
    }
}

} // namespace poker::table
