#include "game/hand/HandEvents.h"

#include "game/hand/HandStages.h"
#include "mvc/EventCommandMap.h"

namespace poker::game {

void mapHandEvents(EventCommandMap& events) {
    events.map(GameModelEvent::GAME_START).toCommand<GameStartCommand>();
    events.map(GameModelEvent::ROUND_START).toCommand<RoundStartCommand>();
    events.map(GameModelEvent::ROUND_COMPLETE).toCommand<RoundCompleteCommand>();
    events.map(GameModelEvent::FINISH_GAME).toCommand<FinishGameCommand>();
    events.map(GameModelEvent::END_GAME).toCommand<EndGameCommand>();
}

void unmapHandEvents(EventCommandMap& events) {
    events.unmap(GameModelEvent::GAME_START).fromCommand<GameStartCommand>();
    events.unmap(GameModelEvent::ROUND_START).fromCommand<RoundStartCommand>();
    events.unmap(GameModelEvent::ROUND_COMPLETE).fromCommand<RoundCompleteCommand>();
    events.unmap(GameModelEvent::FINISH_GAME).fromCommand<FinishGameCommand>();
    events.unmap(GameModelEvent::END_GAME).fromCommand<EndGameCommand>();
}

} // namespace poker::game
