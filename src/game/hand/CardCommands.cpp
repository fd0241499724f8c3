#include "game/hand/CardCommands.h"

#include "cards/CardsFactory.h"
#include "game/PlayerActionService.h"
#include "player/user/UserApplicationModel.h"
#include "table/GameEvent.h"

namespace poker::game {

void PutBoardCardsCommand::execute() {
    game->boardCards().updateCards(game->gameState().cards());
    logger->debug("cards: {0}", game->boardCards().cards());
    if (animate) {
        const Callback<> onThere = bind(this, &PutBoardCardsCommand::finish);
        onThere.letGoOf(this); // no reference cycle: this command keeps the table
        game->listen(table::GameEvent::ON_PUT_BOARD_CARDS_COMPLETE, onThere);
    }
    game->raise(PokerGameEvent::PUT_BOARD_CARDS, animate.get());
    if (!animate) finish();
}

void DistributePocketCardsCommand::execute() {
    constexpr double FLIGHT = 0.4; // seconds
    constexpr double NEXT_PLAYER = 0.1;
    const int count = game->pocketCardsCount();
    const double nextCard = count == 2 ? 0.4 : 0.2;
    logger->debug("execute, tableId: {0}", game->table().id());
    double end = 0;
    double start = 0;
    for (const Ref<PokerPlayerModel>& player : PokerPlayersModel::Players(game->players().players())) {
        const std::vector<int> cards = player->cards();
        const bool isDealtIn = static_cast<int>(cards.size()) == count;
        logger->debug(isDealtIn ? "Player{0} taken cards: {1}" : "Player{0} has no cards: {1}",
                      player->index(), cards);
        if (isDealtIn) {
            double delay = start;
            for (const int card : cards) {
                player->distributePocketCards(card, delay, true);
                end = std::max(end, delay + FLIGHT);
                delay += nextCard;
            }
        }
        start += NEXT_PLAYER;
    }
    if (end > 0) {
        finishAfter(end);
    } else {
        finish();
    }
}

void GetMePlayerCardsCommand::executeInternal() {
    actions->getPlayerCards(user->globalUserId(), responder(), 3);
}

void GetMePlayerCardsCommand::onResult(const cards::CardContract* answer) {
    const Ref<PokerPlayerModel> me = game->mePokerPlayer();
    if (!me) return dispatchComplete(true);
    if (!answer) {
        logger->warn("invalid card data, guid: {0}", me->globalUserId());
        return dispatchFail();
    }
    me->setCardsValue(cards::CardsFactory::createPlayerCardsFromContract(*answer));
    logger->info("complete: {0}", *answer);
    dispatchComplete(true);
}

void ShowComboCommand::execute() {
    const Ref<PokerPlayerModel> me = game->mePokerPlayer();
    const Maybe<cards::Combination> combination = game->getPlayerCombination(me->cards());
    if (!combination) return;
    logger->debug("combo: {0}, tag: {1}", combination->toString(), combination->comboNameTag);
    me->setCombination(combination->comboCards, combination->comboNameTag);
}

void RefundCardsCommand::execute() {
    logger->debug("execute");
    game->raise(PokerGameEvent::REFUND_CARDS_TO_DECK);
    finishAfter(1);
}

} // namespace poker::game
