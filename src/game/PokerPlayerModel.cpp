#include "game/PokerPlayerModel.h"

namespace poker::game {

const char* PokerPlayerStatus::getStatusNameById(int value) {
    static constexpr const char* NAMES[] = {"new", "away", "reserved", "free", "active"};
    return isValid(value) ? NAMES[value] : nullptr;
}

const char* PokerPlayerAction::getActionNameById(int value) {
    static constexpr const char* NAMES[] = {"allin", "check", "fold", "raise",
                                            "call",  "show",  "muck", "waiting"};
    return isValid(value) ? NAMES[value] : nullptr;
}

template <class T>
bool PokerPlayerModel::change(T& field, T value, const char* line, const Any& shown) {
    if (field == value) return false;
    field = value;
    logger->debug(line, index_, shown);
    return true;
}

void PokerPlayerModel::setBalance(double balance) {
    if (!(balance >= 0)) throw ArgumentError("Invalid player balance: " + Any(balance).text());
    if (change(balance_, balance, "Player{0}, balance: {1}", balance))
        raise(PokerPlayerEvent::UPDATE_BALANCE);
}

void PokerPlayerModel::setBet(double bet) {
    if (!(bet >= 0)) throw ArgumentError("Invalid player bet: " + Any(bet).text());
    if (change(bet_, bet, "Player{0}, bet: {1}", bet)) raise(PokerPlayerEvent::UPDATE_BET);
}

void PokerPlayerModel::setStatus(int status) {
    const char* name = PokerPlayerStatus::getStatusNameById(status);
    if (!name) throw Error("Invalid status value: " + std::to_string(status));
    if (change(status_, status, "Player{0}, status: {1}", name)) raise(PokerPlayerEvent::UPDATE_STATUS);
}

void PokerPlayerModel::setAction(int action) {
    const char* name = PokerPlayerAction::getActionNameById(action);
    if (!name) throw ArgumentError("Invalid action value: " + std::to_string(action));
    if (!change(action_, action, "Player{0}, action: {1}", name)) return;
    raise(PokerPlayerEvent::UPDATE_ACTION);
    if (action != PokerPlayerAction::WAITING) setActive(false);
}

void PokerPlayerModel::setActive(bool isActive) {
    if (!change(isActive_, isActive, "Player{0}, isActive: {1}", isActive)) return;
    raise(PokerPlayerEvent::UPDATE_ACTIVE);
    if (isActive) setAction(PokerPlayerAction::WAITING);
}

void PokerPlayerModel::setSitting(bool isSitting) {
    if (change(isSitting_, isSitting, "Player{0}, isSitting: {1}", isSitting))
        raise(PokerPlayerEvent::UPDATE_SITTING);
}

void PokerPlayerModel::setAway(bool isAway) {
    if (change(isAway_, isAway, "Player{0}, isAway: {1}", isAway))
        raise(PokerPlayerEvent::UPDATE_AWAY_STATUS);
}

void PokerPlayerModel::setCardsValue(const std::vector<int>& cards) {
    if (cards_ == cards) return;
    cards_ = cards;
    logger->debug("Player{0}, set cards values: {1}", index_, cards_);
}

int PokerPlayerModel::getCardValueByIndex(std::size_t index) const {
    if (index >= cards_.size()) throw ArgumentError("Invalid index: '" + std::to_string(index) + "'");
    return cards_[index];
}

void PokerPlayerModel::distributePocketCards(int card, double delay, bool animate) {
    raise(PokerPlayerEvent::DISTRIBUTE_POCKET_CARDS, PocketCard{card, delay, animate});
}

void PokerPlayerModel::setCombination(const std::vector<int>& cards, const Text& tagName) {
    if (comboCards_ == cards) return;
    comboTagName_ = tagName;
    comboCards_ = cards;
    raise(PokerPlayerEvent::UPDATE_COMBINATION);
}

void PokerPlayerModel::clear() {
    setBet(0);
    setActive(false);
    setAction(PokerPlayerAction::WAITING);
    cards_.clear();
    comboCards_.clear();
    comboTagName_ = {};
}

void PokerPlayerModel::destroy() {
    unlistenAll();
    clear();
}

} // namespace poker::game
