#pragma once

#include "foundation/time/DateTimer.h"
#include "game/screen/GameRoom.h"
#include "kernel/Subject.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"

namespace poker::foundation {
class SettingsManager;
}
namespace poker::profile {
struct PopUpMenuItem;
}
namespace poker::popup {
class PopupManager;
}
namespace poker::player {
struct GameRespectsContract;
class UserEvent;
class UserService;
} // namespace poker::player

namespace poker::game {

struct DealerTip;
class PokerGameModel;

// Keeps the seat of a player who is away for three minutes, and says what else happens round the table.
class GameRoomMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onCreateGame(const Ref<PokerGameModel>& game);
    void updateAway();
    void onAwayTimer();
    void moveBack();
    void onCroupierMenu(const profile::PopUpMenuItem& item);
    void onTip(const DealerTip& tip);
    void onRespect(const player::GameRespectsContract& respect, player::UserEvent& event);

    Inject<GameRoom> view;
    Inject<DirectCommandMap> commands;
    Inject<foundation::SettingsManager> settings;
    Inject<player::UserService> users;
    Inject<popup::PopupManager> popups;
    Inject<popup::Window<popup::GiftShopOpening>> giftShop;
    Ref<PokerGameModel> game_;
    Subject table_{this};
    Ref<foundation::DateTimer> awayTimer_ = make<foundation::DateTimer>();
};

} // namespace poker::game
