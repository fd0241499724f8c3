#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "game/PokerGameModel.h"

namespace poker::player {
class UserApplicationModel;
}

namespace poker::game {

// The button goes to the dealer's seat.
class UpdateGameDealerCommand final : public Command {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<PokerGameModel> game;
};

// A stage of a hand: what the table shows, one step after another. Stages don't wait for each other. They end
// when the hand is cleared, since nobody answers their steps then, and with their table.
class HandStageCommand : public foundation::SequenceMacro {
protected:
    bool begin() override;
    template <class Step, class... Payloads>
    foundation::SubCommandMapping& step(Payloads&&... payloads) {
        return add<Step>().withPayloads(game, std::forward<Payloads>(payloads)...);
    }
    // What is left to do when the table has shown everything.
    virtual void onShown() {}

    Inject<ILogger> logger;
    Inject<GameModelEvent> event;
    const Ref<PokerGameModel> game = gameOf(event->data);
    bool clearsTheHand = false; // this stage clears it, which must not cancel the stage

private:
    static Ref<PokerGameModel> gameOf(const Any& data);
    void onGone();
};

class GameStartCommand final : public HandStageCommand {
public:
    void prepare() override;
    void execute() override;
};

class RoundStartCommand final : public HandStageCommand {
public:
    void prepare() override;
};

class RoundCompleteCommand final : public HandStageCommand {
public:
    void prepare() override;

private:
    bool isAnyPotNew(const PotList& pots) const;
};

class FinishGameCommand final : public HandStageCommand {
public:
    void prepare() override;
};

class EndGameCommand final : public HandStageCommand {
public:
    void prepare() override;

private:
    void onShown() override;

    Inject<DirectCommandMap> commands;
    Inject<player::UserApplicationModel> user;
};

} // namespace poker::game
