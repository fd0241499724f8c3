#pragma once

#include "connection/messaging/RequestCommand.h"
#include "game/PlayerEvent.h"
#include "game/PokerGameModel.h"
#include "popup/Windows.h"

namespace poker::connection {
class GameProvider;
}
namespace poker::player {
class CurrencyService;
}

namespace poker::game {

// What the player does at the open table. Time-outs are in seconds.
class PlayerActionService final : public Object {
public:
    template <class T = Json>
    using Responder = connection::Responder<T>;

    // Chips that are added to the bet: 0 checks, FOLD folds.
    static constexpr double FOLD = -1;
    void doPlayerAction(int gameTableId, double amount, const Responder<>& responder, double timeOut);
    // Throws an Error unless the amount is above 0.
    void increasePlayerBalance(int gameTableId, double amount, const Responder<>& responder);
    // Shows the player's cards at the end of a hand, or mucks them.
    void showCards(bool show);
    void movePlayerAway(int gameTableId, const Responder<>& responder = {});
    void movePlayerBack(int gameTableId, const Responder<>& responder = {});
    // A seat: first reserved, then taken with chips, in the end freed.
    void reservePlayer(int index, int gameTableId, const Responder<>& responder);
    void takePlayer(int gameTableId, double amount, const Responder<>& responder);
    void freePlayer(int gameTableId, const Responder<>& responder = {});
    void getPlayerByGuid(const Text& guid, const Responder<table::UpdatePokerPlayerContract>& responder,
                         double timeOut);
    void getPlayerCards(const Text& guid, const Responder<cards::CardContract>& responder, double timeOut);
    void sendTips(int gameTableId, const Text& tag);

private:
    Inject<connection::GameProvider> provider;
};

// What "player_do_action" carries.
struct PlayerDecision {
    double amount = 0;
    int tableId = 0;
};

// Sent once; the table goes on with the server's next update, whatever becomes of it.
class DoPlayerActionCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override;

private:
    void onResult(const Json*) override;

    InjectData<PlayerEvent::PLAYER_DO_ACTION> decision;
    Inject<PlayerActionService> actions;
};

// Tips the dealer, who answers with one of five wishes, each once before any comes again.
class SendTipsCommand final : public Command {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<PlayerActionService> actions;
    Inject<player::CurrencyService> currencies;
    Inject<popup::Window<popup::MarketOpening>> market;
    Inject<PokerGameModel, OPTIONAL> game;
};

} // namespace poker::game
