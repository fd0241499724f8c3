#include "player/currencies/Currency.h"

#include "kernel/Number.h"

namespace poker::player {

std::string CurrencyType::currencyToString(int type) {
    switch (type) {
        case CHIPS: return "chips";
        case CHIPS_TOURNEY: return "chips_tourney";
        case COINS: return "coins";
        case SMS: return "sms";
        case RESPECTS: return "respects";
        case VIP: return "vip";
        default: return "null";
    }
}

bool CurrencyType::isValid(int type) {
    return currencyToString(type) != "null";
}

std::string Currency::toString() const {
    return "Currency{_id=" + std::to_string(id) + ",_amount=" + numberText(amount) + "}";
}

Ref<Currency> currencyById(const Currencies& currencies, int id) {
    for (const Ref<Currency>& currency : currencies) {
        if (currency->id == id) return currency;
    }
    return {};
}

} // namespace poker::player
