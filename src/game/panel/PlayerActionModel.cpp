#include "game/panel/PlayerActionModel.h"

#include "game/PokerGameModel.h"

namespace poker::game {

void PlayerActionModel::set(double& amount, double chips, const EventName<PlayerActionEvent>& event) {
    if (amount == chips) return;
    amount = chips;
    raise(event);
}
void PlayerActionModel::setCheckCallQuantity(double chips) {
    set(checkCall_, chips, PlayerActionEvent::CHECK_CALL_QUANTITY_UPDATE);
}
void PlayerActionModel::setMinBetRaiseQuantity(double chips) {
    set(minBetRaise_, chips, PlayerActionEvent::MIN_BET_RAISE_QUANTITY_UPDATE);
}
void PlayerActionModel::setCheckCallAllInAutoActionQuantity(double chips) {
    set(autoAction_, chips, PlayerActionEvent::CHECK_CALL_ALLIN_AUTO_ACTION_QUANTITY_UPDATE);
}

double PlayerActionModel::toCall(const PokerGameModel& game, const PokerPlayerModel& me) {
    const double biggestBet = game.gameState().biggestBet(); // none before the first update
    return biggestBet > me.bet() ? biggestBet - me.bet() : 0;
}

void PlayerActionModel::updateCheckCallQuantity(const PokerGameModel& game, const PokerPlayerModel& me) {
    setCheckCallQuantity(std::min(me.balance(), toCall(game, me)));
}

void PlayerActionModel::updateMinBetRaiseQuantity(const PokerGameModel& game, const PokerPlayerModel& me) {
    const double biggestBet = game.gameState().biggestBet();
    const double lastRaise = game.gameState().lastRaise();
    const double bigBlind = 2 * game.table().minBlind();
    if (!(lastRaise > 0)) return setMinBetRaiseQuantity(bigBlind);
    const double least = lastRaise < bigBlind    ? bigBlind
                         : biggestBet > bigBlind ? biggestBet + lastRaise - me.bet()
                                                 : 2 * biggestBet - me.bet();
    setMinBetRaiseQuantity(std::min(least, me.balance()));
}

void PlayerActionModel::updateCheckCallAllInAutoActionQuantity(const PokerGameModel& game,
                                                               const PokerPlayerModel& me) {
    setCheckCallAllInAutoActionQuantity(std::min(me.balance(), toCall(game, me)));
}

double PlayerActionModel::calculatePointFiveBet(double futureBank) {
    return std::floor(futureBank * 0.5 + 0.5);
}
double PlayerActionModel::calculatePointSevenFive(double futureBank) {
    return std::floor(futureBank * 0.75 + 0.5);
}

namespace {
bool isOffered(double bet, double minBetRaise, double maxBet) {
    return bet > minBetRaise && bet <= maxBet;
}
} // namespace

bool PlayerActionModel::isPointFiveIsEnabled(double minBetRaise, double futureBank, double maxBet) {
    return isOffered(calculatePointFiveBet(futureBank), minBetRaise, maxBet);
}
bool PlayerActionModel::isPointSevenFiveIsEnabled(double minBetRaise, double futureBank, double maxBet) {
    return isOffered(calculatePointSevenFive(futureBank), minBetRaise, maxBet);
}
bool PlayerActionModel::isPointBankIsEnabled(double minBetRaise, double futureBank, double maxBet) {
    return isOffered(futureBank, minBetRaise, maxBet);
}

} // namespace poker::game
