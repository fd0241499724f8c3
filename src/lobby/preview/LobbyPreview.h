#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "kernel/Promise.h"
#include "mvc/ILogger.h"

namespace poker::game {
class GameService;
class IGameObjectDescriptor;
} // namespace poker::game
namespace poker::table {
class EnterGameTablePayload;
}
namespace poker::video {
class ITableVideoService;
}

namespace poker::lobby {

class LobbyPokerGameModel;

// Opens the table of its payload as the lobby's preview, in place of the one before. Nobody hears of one that
// is closed while it still loads.
class EnterLobbyPokerGameCommand final : public foundation::SequenceMacro {
public:
    using Opening = Deferred<Ref<LobbyPokerGameModel>>;

    void prepare() override;
    void execute() override;
    void cancel() override;

private:
    friend class DestroyCurrentLobbyPokerGameCommand;

    void onEnd(bool isSuccessful);

    static inline Weak<EnterLobbyPokerGameCommand> loading_;

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<RememberedEvents> remembered;
    Inject<DirectCommandMap> commands;
    Inject<game::GameService> services;
    Inject<game::IGameObjectDescriptor> layouts;
    Inject<table::EnterGameTablePayload> wanted;
    Inject<Opening> opening;
    Inject<video::ITableVideoService> video;
    Ref<LobbyPokerGameModel> preview_;
};

// Closes the preview, also one that is still loading. The open table takes its place by itself.
class DestroyCurrentLobbyPokerGameCommand final : public Command {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<RememberedEvents> remembered;
    Inject<game::GameService> services;
    Inject<video::ITableVideoService> video;
};

} // namespace poker::lobby
