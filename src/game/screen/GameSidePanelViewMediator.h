#pragma once

#include "game/screen/GameSidePanelView.h"
#include "kernel/Subject.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/Mediator.h"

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
    void moveAway();

    Inject<GameSidePanelView> view;
    Inject<popup::PopupManager> popups;
    Inject<DirectCommandMap> commands;
    Inject<player::UserService> users;
    Ref<PokerGameModel> game_; // none while the next table is on its way
    Subject gameEvents_{this};
};

} // namespace poker::game
