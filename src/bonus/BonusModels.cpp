#include "bonus/BonusModels.h"

#include <cmath>

#include "bonus/BonusEvent.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"

namespace poker::bonus {

using foundation::TimeUtil;

bool BonusType::isValid(const Text& name) {
    return name == DAILY_BONUS || name == HOUR_BONUS || name == PAUPER_BONUS || name == LOYALTY_BONUS;
}

Promise<BonusConfigContractWrapper> BonusModel::getConfig(bool fromCache) {
    return load(load_, fromCache,
                {.ask = ask(&connection::PokerUserProvider::getBonusConfig, name_),
                 .isValid =
                     [](const BonusConfigContractWrapper& answer) {
                         return answer.bonusConfig && !answer.bonusConfig->bonusList.isNone();
                     }},
                bind(this, &BonusModel::onConfig));
}

void BonusModel::onConfig(const BonusConfigContractWrapper& config) {
    bonuses_ = makeBonuses(config.bonusConfig->bonusList, *currencies.get());
    period_ = TimeUtil::getMillisecondsFromMinutes(config.bonusConfig->timePeriod);
    lastCollected_.reset();
    if (!config.lastTimeCollected.empty())
        lastCollected_ = TimeUtil::parseDateFromISO8601(config.lastTimeCollected);
}

double BonusModel::millisecondsAfterLastCollected() const {
    return lastCollected_ ? foundation::CurrentDateTimeUtil::getServerDateTime() - *lastCollected_ : 0;
}

// Who has never collected it needn't wait.
double BonusModel::millisecondsBeforeNextCollect() const {
    if (!lastCollected_ && !std::isnan(period_)) return 0;
    return period_ - millisecondsAfterLastCollected();
}

void BonusModel::collectBonus() {
    if (name_.empty()) throw Error("Name is not valid");
    eventDispatcher->raise(BonusEvent::ON_COLLECT_BONUS, BonusCollection{Ref<BonusModel>(this)});
}

void BonusModel::onCollectBonusResult(const CollectBonusResponseContract& result) {
    lastCollected_ = TimeUtil::parseDateFromISO8601(result.lastTimeCollected);
    raise(BonusEvent::ON_BONUS_COLLECTED);
}

void BonusModel::destroy() {
    name_ = {};
    bonuses_.clear();
    period_ = NaN; // nothing is offered by it any more
    lastCollected_.reset();
    endSubscriptions();
}

int DailyBonusModel::currentDay() const {
    const int day = toInt32(user->profile().visitsInARowCounter()) % DAYS;
    return day == 0 ? DAYS : day;
}

const Bonus& DailyBonusModel::currentBonus() const {
    const auto day = static_cast<std::size_t>(currentDay());
    if (day <= bonusList().size()) return bonusList()[day - 1];
    const std::string problem = "No daily bonus for day " + std::to_string(day);
    logger->error(problem);
    throw Error(problem);
}

bool LoyaltyBonusModel::isBonusAvailable() const {
    const int days = toInt32(user->profile().visitsInARowCounter());
    return BonusModel::isBonusAvailable() && days != 0 && days % 3 == 0;
}

void LoyaltyBonusModel::collectBonus() {
    throw Error("Use userPokerProvider.obtainWallpostAward method for collect bonus");
}

} // namespace poker::bonus
