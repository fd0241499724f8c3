#include "player/currencies/UserCurrenciesModel.h"

#include "connection/providers/PokerUserProvider.h"

namespace poker::player {

Promise<Currencies> UserCurrenciesModel::getCurrencies(bool fromCache) {
    return load<Currencies, GetUserCurrencyContract>(
        load_, fromCache,
        {.ask = ask(&connection::PokerUserProvider::getUserCurrencies, valid(userId())),
         .take = [this](const GetUserCurrencyContract& answer) { return service->getCurrencies(answer); },
         .triesWithoutConnection = true,
         .failure = "Fail to get user currencies"},
        bind(this, [this](const Currencies& loaded) { currencies_ = loaded; }));
}

Promise<Currencies> UserCurrenciesModel::refresh() {
    const Currencies before = currencies_;
    Promise<Currencies> promise = getCurrencies(false);
    promise.then(bind(this, [this, before](const Currencies& loaded) {
        if (!isUpdateEnabled_) return;
        for (const Ref<Currency>& now : loaded) {
            const Ref<Currency> old = currencyById(before, now->id);
            if (now->amount != (old ? old->amount : 0)) updateSignal.dispatch(now);
        }
        for (const Ref<Currency>& old : before) {
            if (old->amount > 0 && !currencyById(loaded, old->id))
                updateSignal.dispatch(make<Currency>(old->id, 0));
        }
    }));
    return promise;
}

double UserCurrenciesModel::amountOf(int id) const {
    const Ref<Currency> held = getCurrencyById(id);
    return held ? held->amount : 0;
}

void UserCurrenciesModel::update(int id, double amount) {
    if (!(amount >= 0)) throw Error("Invalid currency amount " + Any(amount).text());
    Ref<Currency> currency = getCurrencyById(id);
    if (!currency) {
        if (!CurrencyService::isConfigured(id)) throw Error("Invalid currency id " + std::to_string(id));
        currency = currencies_.emplace_back(make<Currency>(id, 0)); // his first
    }
    if (currency->amount == amount) return;
    currency->amount = amount;
    if (isUpdateEnabled_) updateSignal.dispatch(currency);
}

void UserCurrenciesModel::setUpdateEnabled(bool isEnabled) {
    if (isUpdateEnabled_ == isEnabled) return;
    isUpdateEnabled_ = isEnabled;
    if (!isEnabled) return;
    for (const Ref<Currency>& currency : Currencies(currencies_))
        updateSignal.dispatch(currency);
}

} // namespace poker::player
