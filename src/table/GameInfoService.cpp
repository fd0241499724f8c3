#include "table/GameInfoService.h"

#include "connection/messaging/RequestCommand.h"
#include "connection/providers/GameProvider.h"
#include "table/RoomType.h"

namespace poker::table {

namespace {

class GetTableBlindsCommand final : public connection::RequestCommand<BlindsContract> {
public:
    void execute() override {
        setLimit(3);
        ExecuteLimitCommand::execute();
    }
    void executeInternal() override { game->getTableBlinds().addResponder(responder()).timeOut(5).execute(); }
    void dispatchComplete(bool success, const Any& data) override {
        if (!success) load->reject(make<Error>("Fail to load."));
        ExecuteLimitCommand::dispatchComplete(success, data);
    }

private:
    void onResult(const BlindsContract* answer) override {
        if (!answer || answer->tableBlindes.empty()) {
            logger->warn("invalid contract: {0}", answer ? Any(*answer) : Any());
            return dispatchFail();
        }
        GameInfoService::Blinds blinds;
        for (const int blind : answer->tableBlindes)
            blinds.push_back({static_cast<double>(blind)});
        load->resolve(blinds);
        dispatchComplete(true, {});
    }

    Inject<connection::GameProvider> game;
    Inject<Deferred<GameInfoService::Blinds>> load;
};

} // namespace

Promise<GameInfoService::Blinds> GameInfoService::getTableBlinds() {
    return blinds_.load(
        true, [this](const auto& load) { directCommandMap->run<GetTableBlindsCommand>(load); },
        bind(this, &GameInfoService::setRoomLimits),
        bind(this, [this](const Ref<Error>& error) { logger->error("get config: {0}", error->text()); }));
}

// Each room has three blinds, the lowest two. Where the server has too few, its last one stands in.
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
