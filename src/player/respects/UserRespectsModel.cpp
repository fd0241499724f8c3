#include "player/respects/UserRespectsModel.h"

#include "connection/providers/PokerUserProvider.h"
#include "player/respects/records/RespectContracts.h"
#include "player/user/UserApplicationModel.h"

namespace poker::player {

using connection::PokerUserProvider;

Promise<double> UserRespectsModel::getRespects(bool fromCache) {
    return load<double, UserRespectsContract>(
        load_, fromCache,
        {.ask = ask(&PokerUserProvider::getUserRespects, user->globalUserId(), userId()),
         .isValid = [](const UserRespectsContract& answer) { return answer.amount >= 0; },
         .take = [](const UserRespectsContract& answer) { return answer.amount; },
         .tries = 1,
         .failure = "Fail to get respects"},
        bind(this, &UserRespectsModel::update));
}

Promise<double> UserRespectsModel::getAvailableRespects(bool fromCache) {
    return load<double, UserAvailableRespectsContract>(
        availableLoad_, fromCache,
        {.ask = ask(&PokerUserProvider::getAvailableRespects, user->globalUserId()),
         .take = [](const UserAvailableRespectsContract& answer) { return answer.amount; },
         .timeOut = 10,
         .triesWithoutConnection = true,
         .endsWhenEmpty = true,
         .failure = "Fail to get user available respects"},
        bind(this, [this](double amount) {
            if (amount >= 0) availableAmount_.set(amount);
        }));
}

void UserRespectsModel::update(double amount) {
    if (!(amount >= 0)) throw Error("Invalid respects amount " + Any(amount).text());
    amount_.set(amount);
}
void UserRespectsModel::updateAvailableRespectsAmount(double amount) {
    if (!(amount >= 0)) throw Error("Invalid available respects amount " + Any(amount).text());
    availableAmount_.set(amount);
}

} // namespace poker::player
