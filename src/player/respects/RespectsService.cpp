#include "player/respects/RespectsService.h"

#include "connection/providers/PokerUserProvider.h"

namespace poker::player {

Promise<RespectsConfigContract> RespectsService::loadConfigs() {
    return loadCatalogue(
        load_,
        {.ask = ask(&connection::PokerUserProvider::getRespectStarConfig),
         .isValid = [](const RespectsConfigContract& answer) { return !answer.respectStars.empty(); }},
        bind(this, [this](const RespectsConfigContract& config) { stars_ = config.respectStars; }));
}

Maybe<RespectModel> RespectsService::getRespectModelByAmount(int amount) const {
    for (const RespectModel& star : stars_) {
        if (star.respectsAmount == amount) return star;
    }
    return {};
}

} // namespace poker::player
