#pragma once

#include "game/screen/GameView.h"
#include "game/screen/GamesIterator.h"
#include "kernel/Number.h"
#include "kernel/Subject.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"
#include "table/GetTablesListener.h"

namespace poker::chat {
class ITableChat;
}
namespace poker::notifications {
class NotificationService;
}
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class CloseViewManager;
}

namespace poker::game {

class PokerGameModel;
class TableEntryLock;

// Opens a room for each game, and leads the player out, or on to a similar table.
class GameViewMediator final : public Mediator, public table::GetTablesListener {
public:
    void initialize() override;
    void destroy() override;

    void onTablesComplete(const List<table::TableContract>& tables) override;
    void onTablesError(const Ref<Error>& error) override;

private:
    void onCreateGame(const Ref<PokerGameModel>& game);
    void onDestroyGame();
    void onVIPChange();
    void takeBackKey();
    void showBadge();

    // A page change: the next room slides in, then its table is looked for, and entered. If that fails, the
    // player is back at the open table as soon as nothing covers the screen.
    void turnPage(bool isForward);
    void onSlideEnd();
    void findTables();
    void enterNext();
    void onUncovered();

    Inject<GameView> view;
    Inject<popup::CloseViewManager> backKey;
    Inject<player::UserApplicationModel> user;
    Inject<DirectCommandMap> commands;
    Inject<TableEntryLock> entry;
    Inject<notifications::NotificationService> notifications;
    Inject<popup::Window<popup::InboxOpening>> inbox;
    Inject<chat::ITableChat> chat;
    Ref<PokerGameModel> game_;
    Subject gameEvents_{this};
    GamesIterator games_;
    double foundAt_ = NaN; // by the server's clock, in seconds
    bool isForward_ = true;
    bool isFinding_ = false;
    bool isCovered_ = false;
};

} // namespace poker::game
