#pragma once

#include "game/PokerGameModel.h"
#include "game/view/pots/BoardCardsComponent.h"
#include "mvc/Mediator.h"

namespace poker::foundation {
class SettingsManager;
}

namespace poker::game {

// Shows the board of the open table, and the player's part in it.
class BoardCardsComponentMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onCreateGame(const Ref<PokerGameModel>& game);
    void onPutCards(bool animate);
    void onPlayerAction(int seat, const Text& globalUserId);
    void onPlayerLeft(int seat, const Text& globalUserId);
    void followMe();
    void updateComboVisible();

    Inject<BoardCardsComponent> view;
    Inject<foundation::SettingsManager> settings;
    Inject<player::UserService> users;
    Ref<PokerGameModel> game_;
    Subject me_{this};
};

} // namespace poker::game
