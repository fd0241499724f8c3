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
    promise.then(bind(this, [this, before] {
        for (const Ref<Currency>& old : before) {
            const Ref<Currency> now = getCurrencyById(old->id);
            if (now && now->amount != old->amount && isUpdateEnabled_) updateSignal.dispatch(now);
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
    const Ref<Currency> currency = getCurrencyById(id);
    if (!currency) throw Error("Invalid currency id " + std::to_string(id));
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
