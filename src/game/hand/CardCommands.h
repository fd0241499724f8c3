#pragma once

#include "connection/messaging/RequestCommand.h"
#include "game/hand/HandStep.h"

namespace poker::player {
class UserApplicationModel;
}

// What the cards do in a hand. Each command works on the open table that it is given.
namespace poker::game {

class PlayerActionService;

// The new ones. With the payload "animate" it waits until they are in place.
class PutBoardCardsCommand final : public HandStep {
public:
    void execute() override;

private:
    InjectValue<bool> animate{"animate"};
};

// One to each player and then the next, until the last has arrived.
class DistributePocketCardsCommand final : public HandStep {
public:
    void execute() override;
};

// Asks for the signed-in player's cards when the push that brings them hasn't come.
class GetMePlayerCardsCommand final : public connection::RequestCommand<cards::CardContract> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;

private:
    void onResult(const cards::CardContract* answer) override;

    Inject<PokerGameModel> game;
    Inject<PlayerActionService> actions;
    Inject<player::UserApplicationModel> user;
};

// What the signed-in player's cards make with the board.
class ShowComboCommand final : public Command {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<PokerGameModel> game;
};

class RefundCardsCommand final : public HandStep {
public:
    void execute() override;
};

} // namespace poker::game
