#pragma once

#include "bonus/Bonus.h"
#include "connection/messaging/LoadingModel.h"
#include "foundation/models/Watched.h"

namespace poker::player {
class UserApplicationModel;
class CurrencyService;
} // namespace poker::player

namespace poker::bonus {

struct BonusType {
    static constexpr const char* DAILY_BONUS = "DAILY";
    static constexpr const char* HOUR_BONUS = "HOUR";
    static constexpr const char* PAUPER_BONUS = "PAUPER"; // the server knows it, the game doesn't offer it
    static constexpr const char* LOYALTY_BONUS = "LOYALTY";
    static bool isValid(const Text& name);
};

// A gift of the house that comes again when its time has passed, by the server's clock. It raises
// "on_bonus_collected".
class BonusModel : public connection::LoadingModel {
public:
    explicit BonusModel(const char* name) : name_(name) {}

    const Text& name() const noexcept { return name_; }
    const std::vector<Bonus>& bonusList() const noexcept { return bonuses_; }
    Promise<BonusConfigContractWrapper> getConfig(bool fromCache = true);

    double millisecondsAfterLastCollected() const;
    // 0 or less once it can be collected.
    double millisecondsBeforeNextCollect() const;
    virtual bool isBonusAvailable() const { return millisecondsBeforeNextCollect() <= 0; }

    // Throws an Error when this bonus can't be collected so.
    virtual void collectBonus();
    foundation::Watched<bool> isCollecting;
    void onCollectBonusResult(const CollectBonusResponseContract& result);

    void destroy() override;

protected:
    Inject<player::UserApplicationModel> user;
    Inject<player::CurrencyService, LATE> currencies;

private:
    void onConfig(const BonusConfigContractWrapper& config);

    Text name_;
    Load<BonusConfigContractWrapper> load_{foundation::Rejected::FORGOTTEN};
    std::vector<Bonus> bonuses_;
    double period_ = NaN; // until the configuration has come
    Maybe<double> lastCollected_;
};

// Seven days of prizes, for visits on days in a row.
class DailyBonusModel final : public BonusModel {
public:
    static constexpr int DAYS = 7;

    DailyBonusModel() : BonusModel(BonusType::DAILY_BONUS) {}
    // 1 to 7.
    int currentDay() const;
    // Throws an Error when the server has no prize for the day.
    const Bonus& currentBonus() const;
    bool isWheelSpinBonus() const { return std::holds_alternative<WheelSpinBonus>(currentBonus()); }
};

class HourlyBonusModel final : public BonusModel {
public:
    HourlyBonusModel() : BonusModel(BonusType::HOUR_BONUS) {}
};

// For every third day in a row. It is collected by a post.
class LoyaltyBonusModel final : public BonusModel {
public:
    LoyaltyBonusModel() : BonusModel(BonusType::LOYALTY_BONUS) {}
    bool isBonusAvailable() const override;
    [[noreturn]] void collectBonus() override;
};

// What "on_collect_bonus" carries.
struct BonusCollection {
    Ref<BonusModel> listener;
};

} // namespace poker::bonus
