#include "game/GameState.h"

namespace poker::game {

bool RoundTypes::isValid(const Text& round) {
    return round == PRE_FLOP || round == FLOP || round == TURN || round == RIVER || round == SHOWDOWN;
}

void GameState::update(const table::GameContract& contract) {
    id_ = contract.id;
    currentRound_ = contract.currentRound;
    biggestBet_ = contract.biggestBet;
    lastRaise_ = contract.lastRaise;
    startDate_ = contract.startDate;
    dealerIndex_ = contract.dealerIndex;
    cards_ = contract.cards;
    refund_ = contract.refund;
    roundEnd_ = contract.roundEnd;
    updatePots(contract.pots);
    setActiveIndex(contract.activeIndex);
    if (contract.roundStart) {
        if (contract.currentRound == RoundTypes::PRE_FLOP) {
            logger->info("Game start: {0}", contract.id);
            raise(GAME_START);
        }
        logger->info("Round start: {0}", contract.currentRound);
        raise(ROUND_START);
    }
    if (contract.roundEnd) {
        logger->info("Round complete: {0}", contract.currentRound);
        if (contract.currentRound != RoundTypes::SHOWDOWN) {
            raise(ROUND_COMPLETE, contract.refund);
        } else if (contract.endDate.empty()) {
            logger->info("Finish game");
            raise(FINISH_GAME, pots_);
        }
    }
    setEndDate(contract.endDate);
}

void GameState::updatePots(const List<table::PotContract>& pots) {
    pots_->pots.clear();
    for (const table::PotContract& pot : pots) {
        if (pot.gameId == id_) {
            pots_->pots.push_back(pot);
        } else {
            logger->fatal("Pot contract gameId is incorrect: {0}, current game id: {1}", pot, id_);
        }
    }
}

void GameState::setActiveIndex(int index) {
    if (activeIndex_ == index) return;
    activeIndex_ = index;
    raise(GameModelEvent::UPDATE_ACTIVE_INDEX);
}

void GameState::setEndDate(const Text& date) {
    if (endDate_ == date) return;
    endDate_ = date;
    if (date.empty()) return;
    logger->info("End game: {0}, date: {1}", id_, date);
    raise(END_GAME);
}

void GameState::clear() {
    activeIndex_ = dealerIndex_ = -1;
    cards_ = "";
    refund_.reset();
    pots_->pots.clear();
}

void GameState::destroy() {
    unlistenAll();
    clear();
}

} // namespace poker::game
