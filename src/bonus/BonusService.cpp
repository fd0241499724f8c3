#include "bonus/BonusService.h"

#include "connection/messaging/Builders.h"
#include "connection/providers/PokerUserProvider.h"

namespace poker::bonus {

void BonusService::init() {
    for (const Ref<BonusModel>& old : std::exchange(bonuses_, {}))
        old->preDestroy();
    bonuses_ = {injector->create<DailyBonusModel>(), injector->create<HourlyBonusModel>(),
                injector->create<LoyaltyBonusModel>()};
}

Ref<BonusModel> BonusService::getBonusByType(const Text& type) const {
    if (!BonusType::isValid(type)) throw Error("Invalid bonus type: " + type);
    for (const Ref<BonusModel>& bonus : bonuses_) {
        if (bonus->name() == type) return bonus;
    }
    return {};
}

void InitBonusesCommand::execute() {
    bonuses->init();
    bus->raise(BonusEvent::ON_INITIALIZE_BONUS);
}

void CollectBonusCommand::execute() {
    setLimit(3);
    collection->listener->isCollecting.set(true);
    registerCompleteCallback(bind(this, [this] { collection->listener->isCollecting.set(false); }));
}
void CollectBonusCommand::executeInternal() {
    provider->collectBonus(collection->listener->name()).addResponder(responder()).timeOut(10).execute();
}
void CollectBonusCommand::onResult(const CollectBonusResponseContract* result) {
    if (!result || result->lastTimeCollected.empty()) return dispatchFail();
    dispatchComplete(true); // first: what a listener throws must not collect it again
    collection->listener->onCollectBonusResult(*result);
}

} // namespace poker::bonus
