#pragma once

#include "game/view/seats/BasePlaceViewMediator.h"
#include "game/view/seats/PlaceView.h"

namespace poker::foundation {
class SettingsManager;
}

namespace poker::game {

class PlayerMenu;
class SeatRequest;

// Shows what happens at a seat of the open table, and lets the player sit down there.
class PlaceViewMediator final : public BasePlaceViewMediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void addCreatePokerGameListener() override;
    int index() const override { return view->index(); }
    void initPokerGameModel() override;
    void onPlaceReserved() override;
    void onTakePlace() override;
    void onFreePlace() override;
    void updateDealer() override;
    void initPlayer() override;

    void showEmpty();
    void onAvatar();
    void onMenu(const profile::PopUpMenuItem& item);

    void updateAction();
    void showAction();
    void updateAway();
    void updateTurn();
    void alarm();
    void silence();
    void updateCombination();
    void updateComboVisible();
    void onCardsDistributed(bool animate);
    void openCards(bool animate);
    void onCardsOpened();
    bool isMe() const;
    bool hasFolded() const;

    Inject<PlaceView> view;
    Inject<player::UserService> users;
    Inject<foundation::SettingsManager> settings;
    Inject<SeatRequest> seats;
    Inject<PlayerMenu> menu;
    Subject places_{this};
    bool isAlarmOn_ = false;
};

} // namespace poker::game
