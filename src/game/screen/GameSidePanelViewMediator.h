#pragma once

#include "game/screen/GameSidePanelView.h"
#include "kernel/Subject.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"
#include "tourney/LeaveTourneyOpening.h"

namespace poker {
class Drawers;
}
namespace poker::player {
class UserService;
}
namespace poker::popup {
class PopupManager;
}

namespace poker::game {

class PokerGameModel;

// Offers what makes sense for the player's seat, and does it.
class GameSidePanelViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onCreateGame(const Ref<PokerGameModel>& game);
    void updateButtons();
    void exit();
    void takeScreenshot();
    void moveAway();
    Drawers& drawers() const;

    Inject<GameSidePanelView> view;
    Inject<popup::PopupManager> popups;
    Inject<DirectCommandMap> commands;
    Inject<player::UserService> users;
    Ref<PokerGameModel> game_; // none while the next table is on its way
    int tableId_ = 0;          // of the last one
    Inject<popup::Window<popup::SettingsOpening>> settings;
    Inject<popup::Window<tourney::LeaveTourneyOpening>> leavingTourney;
    Subject gameEvents_{this};
    Subject closing_{this}; // of the drawer, before a screenshot
};

} // namespace poker::game
