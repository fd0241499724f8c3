#pragma once

#include "table/RoomModel.h"

namespace poker::table {

// The rooms that somebody has looked into, one of each kind, for the whole run.
class GameRoomService final : public Object {
public:
    // Room: what to make when there is none yet.
    template <class Room = RoomModel>
    Ref<RoomModel> getOrCreateRoomModel(const RoomKinds& kinds) {
        for (const Ref<RoomModel>& room : rooms_) {
            if (room->kinds == kinds) return room;
        }
        return rooms_.emplace_back(injector->create<Room>(kinds));
    }

    // What is left out suits every room.
    struct Wish {
        const RoomType* type = nullptr;
        Text pokerType;
        Text gameType;
        Maybe<std::int32_t> videoType;
    };
    std::vector<Ref<RoomModel>> getRoomsByTypes(const Wish& wish) const;

    // In every room that shows the table.
    void setFriendSittingOnTable(int tableId, bool isSitting);

private:
    Inject<Injector> injector;
    std::vector<Ref<RoomModel>> rooms_;
};

} // namespace poker::table
