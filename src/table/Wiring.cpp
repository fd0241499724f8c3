#include "foundation/Wiring.h"

#include "table/DeactivateGameListener.h"
#include "table/GameEvent.h"
#include "table/GameInfoService.h"
#include "table/GameProviderService.h"
#include "table/GameRoomService.h"
#include "table/TableFactory.h"
#include "table/TableService.h"
#include "table/TakeLookLikeTablesCommand.h"

namespace poker::table {

void wire(foundation::Wiring& to) {
    to.classes.singletons<DeactivateGameListener, GameInfoService, GameProviderService, GameRoomService,
                          TableFactory, TableService>();
    to.classes.map<IDeactivateGameListener>().toSame<DeactivateGameListener>();
    to.events.map(GameEvent::TAKE_LOOK_LIKE_TABLES).toCommand<TakeLookLikeTablesCommand>();
}

} // namespace poker::table
