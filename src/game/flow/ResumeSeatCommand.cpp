#include "game/flow/ResumeSeatCommand.h"

#include "game/PokerGameModel.h"
#include "game/flow/ReBuyCommand.h"
#include "game/flow/SeatEvents.h"
#include "table/GameEvent.h"
#include "video/CameraService.h"

namespace poker::game {

void RestoreReservedPlaceCommand::execute() {
    logger->debug("execute");
    if (!game->table().video() || camera->permissionStatusGranted()) return restore();
    camera->requestPermission().then(bind(this, [this](bool isGranted) {
        if (isGranted) return restore();
        dispatchComplete(false);
    }));
}

void RestoreReservedPlaceCommand::restore() {
    if (game->isGameValid() && game->mePokerPlayer()) {
        logger->debug("restore place");
        bus->raise(table::GameEvent::ON_RESTORE_RESERVED_PLACE,
                   TakePlace{.placeIndex = game->mePokerPlayer()->index(), .pokerGameModel = game.ref()});
    }
    dispatchComplete(true);
}

void ResumeSeatCommand::execute() {
    const auto me = game->isGameValid() ? game->mePokerPlayer() : nullptr;
    if (!me) return;
    const GameState& hand = game->gameState();
    const bool isPlaying = !hand.startDate().empty() && hand.endDate().empty();
    if (me->status() == PokerPlayerStatus::RESERVED) {
        commands->run<RestoreReservedPlaceCommand>(game.ref());
    } else if (me->isSitting() && !isPlaying && !game->table().isTourney()) {
        commands->run<ReBuyCommand>(game.ref(), payload(true).withName("isUnhurried"));
    }
}

} // namespace poker::game
