#pragma once

#include "player/currencies/records/CurrencyContracts.h"

namespace poker::market {

// Goods as the game server lists them. Sale goods fill other fields than ordinary ones.
struct MarketProductContract {
    int id = 0;
    Text offerId;
    int actionType = 0; // a MarketOfferType
    Maybe<player::CurrencyContract> product;
    List<player::CurrencyContract> bonusList;
    double endDateMilliseconds = NaN;
    double price = NaN;
    Text productUrl;
    Text title;
    int currency = 0;
    double amount = NaN;
    double bonusAmount = 0;
    int bonusCurrency = 0;
    int bonusDaysVip = 0;
    int bonusPercent = 0;
    double totalAmount = 0; // billions of chips
    RECORD_FIELDS(MarketProductContract, id, offerId, actionType, product, bonusList, endDateMilliseconds,
                  price, productUrl, title, currency, amount, bonusAmount, bonusCurrency, bonusDaysVip,
                  bonusPercent, totalAmount)
};
struct MarketProductsContract {
    List<MarketProductContract> goods;
    RECORD_FIELDS(MarketProductsContract, goods)
};

} // namespace poker::market
