#include "lobby/preview/LobbyGameService.h"

#include "foundation/platform/EnvironmentUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/SeatRequest.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/GameRoomService.h"

namespace poker::lobby {

using table::EnterGameEvent;
using table::VideoType;

void LobbyGameService::postConstruct() {
    if (foundation::EnvironmentUtil::isPoker3()) {
        room_ = rooms->getOrCreateRoomModel<table::WebCamPokerRoomModel>({.videoType = VideoType::IS_VIDEO});
    } else {
        room_ = rooms->getOrCreateRoomModel({.videoType = VideoType::ANY});
    }
}

table::RoomModel::Load LobbyGameService::getTables(double chipsAmount, int tableCount, bool fromCache) {
    current_ = 0;
    room_->depositAvailable = chipsAmount;
    return room_->getBudgetTables(chipsAmount, tableCount, fromCache);
}

int LobbyGameService::turnTo(int index) {
    const int count = tablesCount();
    current_ = index >= count ? 0 : index < 0 ? count - 1 : index;
    return count == 0 ? 0 : room_->tables()[static_cast<std::size_t>(current_)]->id();
}

void LobbyGameService::enterGame(int tableId, int seatIndex) {
    const auto entry = make<EnterGameEvent::GameDeferred>();
    if (seatIndex >= 0) {
        entry->promise().then(bind(this, [this, seatIndex](const Ref<game::PokerGameModel>& game) {
            seats->sitDown(game, seatIndex);
        }));
    }
    bus->raise(EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(tableId),
               Ref<game::EntryGamePointData>(), entry);
}

} // namespace poker::lobby
