#include "table/GameRoomService.h"

namespace poker::table {

std::vector<Ref<RoomModel>> GameRoomService::getRoomsByTypes(const Wish& wish) const {
    std::vector<Ref<RoomModel>> found;
    for (const Ref<RoomModel>& room : rooms_) {
        const RoomKinds& kinds = room->kinds;
        if ((!wish.type || kinds.type == wish.type) &&
            (wish.pokerType.isNone() || kinds.pokerType == wish.pokerType) &&
            (wish.gameType.isNone() || kinds.gameType == wish.gameType) &&
            (!wish.videoType || kinds.videoType == *wish.videoType))
            found.push_back(room);
    }
    return found;
}

void GameRoomService::setFriendSittingOnTable(int tableId, bool isSitting) {
    for (const Ref<RoomModel>& room : std::vector(rooms_)) {
        if (const Ref<TableModel> table = room->getTableById(tableId)) table->setFriendSitting(isSitting);
    }
}

} // namespace poker::table
