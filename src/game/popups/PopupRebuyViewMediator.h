#pragma once

#include "game/popups/PopupRebuyView.h"
#include "mvc/DirectCommandMap.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"

namespace poker::player {
class UserApplicationModel;
}

namespace poker::game {

class CurrentGame;
class PokerGameModel;

// Leaves the player's wish with the table. The rebuy step, which runs after each hand, pays for it.
class PopupRebuyViewMediator final : public popup::PopupMediator<PopupRebuyView> {
public:
    void initialize() override;

private:
    void followTable();
    void updateControls();
    void updateButton();
    void onSlider();
    void onContinue();
    void order(double amount);

    double chips() const;
    bool canIncrease() const;
    bool isEnough() const;

    Inject<CurrentGame> current;
    Inject<player::UserApplicationModel> user;
    Inject<DirectCommandMap> commands;
    Inject<popup::Window<popup::MarketOpening>> market;
    Ref<PokerGameModel> game_;
};

} // namespace poker::game
