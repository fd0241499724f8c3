#pragma once

#include "kernel/Subject.h"
#include "lobby/preview/LobbyGameView.h"
#include "mvc/Mediator.h"

namespace poker {
class DirectCommandMap;
class ILogger;
} // namespace poker
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::lobby {

class LobbyGameService;
class LobbyPokerGameModel;

// Shows one after another of the tables that the player can pay for.
class LobbyGameViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void load();
    void show(int tableId);
    void showLoading();
    void onOpened(const Ref<LobbyPokerGameModel>& game);
    void onFailed(const char* reason, bool canPage);
    void enter(int seatIndex);

    Inject<LobbyGameView> view;
    Inject<ILogger> logger;
    Inject<LobbyGameService> tables;
    Inject<DirectCommandMap> commands;
    Inject<player::UserApplicationModel> user;
    Inject<popup::IPromptManager> prompts;
    Ref<LobbyPokerGameModel> game_;
    Subject shown_{this}; // the table, or what is loading
};

} // namespace poker::lobby
