#include "bonus/Bonus.h"

namespace poker::bonus {

Bonus makeBonus(const BonusContract& record, const player::CurrencyService& currencies) {
    if (record.type == "MONEY") {
        const GameCurrencyModel money = record.money.value_or(GameCurrencyModel());
        return MoneyBonus{currencies.getCurrency(toInt32(money.currencyId), money.amount)};
    }
    if (record.type == "WHEEL_SPIN") return WheelSpinBonus{record.wheelType};
    if (record.type == "VIP") return VIPBonus{record.days};
    return {};
}

std::vector<Bonus> makeBonuses(const List<BonusContract>& records,
                               const player::CurrencyService& currencies) {
    std::vector<Bonus> bonuses;
    for (const BonusContract& record : records)
        bonuses.push_back(makeBonus(record, currencies));
    return bonuses;
}

} // namespace poker::bonus
