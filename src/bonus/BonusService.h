#pragma once

#include "bonus/BonusEvent.h"
#include "bonus/BonusModels.h"
#include "connection/messaging/RequestCommand.h"

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::bonus {

// The signed-in player's bonuses, new for each session.
class BonusService final : public foundation::Model {
public:
    void init();
    // None for the one that isn't offered; throws an Error for a name that is no bonus's.
    Ref<BonusModel> getBonusByType(const Text& type) const;
    Ref<DailyBonusModel> daily() const {
        return getBonusByType(BonusType::DAILY_BONUS).as<DailyBonusModel>();
    }

private:
    std::vector<Ref<BonusModel>> bonuses_;
};

// Tells those who hold a bonus of the last session to fetch the new one.
class InitBonusesCommand final : public Command {
public:
    void execute() override;

private:
    Inject<BonusService> bonuses;
    Inject<EventDispatcher> bus;
};

class CollectBonusCommand final : public connection::RequestCommand<CollectBonusResponseContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const CollectBonusResponseContract* result) override;

    InjectData<BonusEvent::ON_COLLECT_BONUS> collection;
    Inject<connection::PokerUserProvider, LATE> provider;
};

} // namespace poker::bonus
