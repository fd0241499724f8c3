#include "game/PlayerActionService.h"

#include "connection/messaging/Builders.h"
#include "connection/providers/GameProvider.h"
#include "foundation/utils/Random.h"
#include "player/currencies/CurrencyService.h"
#include "popup/Windows.h"

namespace poker::game {

void PlayerActionService::doPlayerAction(int gameTableId, double amount, const Responder<>& responder,
                                         double timeOut) {
    provider->doPlayerAction(gameTableId, amount).addResponder(responder).timeOut(timeOut).execute();
}

void PlayerActionService::increasePlayerBalance(int gameTableId, double amount,
                                                const Responder<>& responder) {
    if (!(amount > 0)) throw Error("Amount is invalid, " + Any(amount).text());
    provider->increasePlayerBalance(gameTableId, amount).addResponder(responder).timeOut(5).execute();
}

void PlayerActionService::showCards(bool show) {
    provider->showCards(show).execute();
}
void PlayerActionService::movePlayerAway(int gameTableId, const Responder<>& responder) {
    provider->movePlayerAway(gameTableId).addResponder(responder).execute();
}
void PlayerActionService::movePlayerBack(int gameTableId, const Responder<>& responder) {
    provider->makePlayerActive(gameTableId).addResponder(responder).execute();
}
void PlayerActionService::reservePlayer(int index, int gameTableId, const Responder<>& responder) {
    provider->reservePlayer(index, gameTableId).addResponder(responder).execute();
}
void PlayerActionService::takePlayer(int gameTableId, double amount, const Responder<>& responder) {
    provider->takePlayer(gameTableId, amount).addResponder(responder).execute();
}
void PlayerActionService::freePlayer(int gameTableId, const Responder<>& responder) {
    provider->freePlayer(gameTableId).addResponder(responder).execute();
}

void PlayerActionService::getPlayerByGuid(const Text& guid,
                                          const Responder<table::UpdatePokerPlayerContract>& responder,
                                          double timeOut) {
    provider->getPlayerByGuid(guid).addResponder(responder).timeOut(timeOut).execute();
}
void PlayerActionService::getPlayerCards(const Text& guid, const Responder<cards::CardContract>& responder,
                                         double timeOut) {
    provider->getPlayerCards(guid).addResponder(responder).timeOut(timeOut).execute();
}
void PlayerActionService::sendTips(int gameTableId, const Text& tag) {
    provider->giveTipCroupier(gameTableId, tag).execute();
}

void DoPlayerActionCommand::executeInternal() {
    logger->debug("Player action, amount: {0}", decision->amount);
    actions->doPlayerAction(decision->tableId, decision->amount, responder(), 5);
}
void DoPlayerActionCommand::onResult(const Json*) {
    logger->debug("complete");
    dispatchComplete(true);
}

void SendTipsCommand::execute() {
    static std::vector<int> wishes;
    logger->debug("execute");
    if (wishes.empty()) wishes = {1, 2, 3, 4, 5};
    const auto drawn = wishes.begin() + foundation::Random::getInt(0, static_cast<int>(wishes.size()) - 1);
    const std::string tag = "wish" + std::to_string(*drawn);
    wishes.erase(drawn);
    if (!game) return;
    table::TableModel& table = game->table();
    if (currencies->isCurrencyAvailableById(player::CurrencyType::CHIPS, table.minBlind())) {
        actions->sendTips(table.id(), tag);
    } else {
        market->open({.openPage = "chips.caption"});
    }
}

} // namespace poker::game
