#pragma once

#include "foundation/events/ApplicationEvent.h"
#include "game/panel/IActionPanelView.h"
#include "game/panel/PlayerActionModel.h"
#include "kernel/Subject.h"
#include "mvc/Mediator.h"

namespace poker::player {
class UserService;
}

namespace poker::game {

class PlayerActionService;
class PokerGameModel;
class PokerPlayerModel;

// Tells the panel what the player can do, acts for him where he has chosen beforehand, and raises
// "player_do_action".
class ActionPanelViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onGame(const Ref<PokerGameModel>& game);
    void sit();
    void standUp();
    void evaluate();
    void onTurn();
    void onBalance();
    void updateActions();
    bool performAutoAction();
    void updateBetControl(double value);
    void updatePresets();
    void onPreset(BetPresetEvent& event);
    void act(double amount);
    void send(double amount);
    void showCards(bool isShown);

    void labelCheckCall();
    void labelAutoAction();
    void labelBetRaise();

    double toCall() const;
    double minimumBet() const;

    Inject<IActionPanelView> view;
    Inject<player::UserService> users;
    Inject<PlayerActionService> actions;
    Ref<PlayerActionModel> amounts_ = make<PlayerActionModel>();
    Ref<PokerGameModel> game_;
    Ref<PokerPlayerModel> me_;
    Subject table_{this};
    Subject player_{this};
    bool isTurnShown_ = false;
};

} // namespace poker::game
