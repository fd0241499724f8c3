#pragma once

#include <map>

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::player {

// An amount of one currency: in the market's goods, and as the player's new balance.
struct CurrencyContract {
    int currencyId = 0;
    double amount = NaN;
    RECORD_FIELDS(CurrencyContract, currencyId, amount)
};

// The answer of "getUserCurrencies".
struct GetUserCurrencyContract {
    std::map<int, double> userCurrency; // amounts by currency
    RECORD_FIELDS(GetUserCurrencyContract, userCurrency)
};

// The answer of "exchangeCurrency". The balances come by themselves.
struct ExchangeCurrencyContract {
    double coinsSpent = NaN;
    std::map<int, double> currencies;
    RECORD_FIELDS(ExchangeCurrencyContract, coinsSpent, currencies)
};

} // namespace poker::player
