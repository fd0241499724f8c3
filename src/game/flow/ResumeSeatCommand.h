#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::video {
class CameraService;
}

namespace poker::game {

class PokerGameModel;

// The server keeps a seat for the player that he hasn't paid for yet: he is asked for his buy-in.
class RestoreReservedPlaceCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void restore();

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<PokerGameModel> game;
    Inject<video::CameraService> camera;
};

// Once a table is open: what its player is still to be asked for his seat. Between hands nothing else would
// remind him of an empty stack.
class ResumeSeatCommand final : public Command {
public:
    void execute() override;

private:
    Inject<DirectCommandMap> commands;
    Inject<PokerGameModel> game;
};

} // namespace poker::game
