#pragma once

#include "mvc/Command.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::video {
class ITableVideoService;
}

namespace poker::game {

class PlayerActionService;
class PokerGameModel;

// Whose camera has failed gives up his seat.
class CheckCorrectPublishStream final : public Command {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<PokerGameModel> game;
    Inject<PlayerActionService> actions;
    Inject<video::ITableVideoService> video;
};

} // namespace poker::game
