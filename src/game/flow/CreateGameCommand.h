#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "mvc/EventCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::chat {
class ITableChat;
}
namespace poker::foundation {
class ILocaleUtil;
class SettingsManager;
} // namespace poker::foundation
namespace poker::connection {
class ConnectionService;
}
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class IPromptManager;
}
namespace poker::table {
class DeactivateGameListener;
}
namespace poker::video {
class CameraService;
}

namespace poker::game {

class CurrentGame;
class GameService;
class IGameObjectDescriptor;
class PokerGameModel;

// Everything at the table is put in its place, without a movement.
class InitGameCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd(bool isSuccessful);

    Inject<ILogger> logger;
    Inject<PokerGameModel> game;
    Inject<DirectCommandMap> commands;
    Inject<table::DeactivateGameListener> deactivation;
};

// Makes the table of a model the open one. When that fails there is none; but one whose connection was lost
// stays, to be built anew. What its player is still to be asked, ResumeSeatCommand asks: once the whole way
// to the table is over.
class CreateGameCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void addSeatChecks();
    bool isMeHere() const;
    void onEnd(bool isSuccessful);
    // At a table for two no next hand reminds the player of an empty stack: new chips do.
    void awaitChips();
    // The server may take back the seat of a player without chips while he looks for some in a window.
    void tellLostSeat();
    void giveUp();

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<CurrentGame> current;
    Inject<EventCommandMap> events;
    Inject<GameService> services;
    Inject<PokerGameModel> game;
    Inject<connection::ConnectionService> connection;
    Inject<player::UserApplicationModel> user;
    Inject<video::CameraService> camera;
    Inject<foundation::SettingsManager> settings;
    Inject<DirectCommandMap> commands;
    Inject<IGameObjectDescriptor> layouts;
    Inject<chat::ITableChat> chat;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
};

// The server's pushes don't reach the open table any more, and its hands aren't shown.
class UnSubscribeOnGameUpdateCommand final : public Command {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<EventCommandMap> events;
    Inject<GameService> services;
    Inject<PokerGameModel> game;
};

} // namespace poker::game
