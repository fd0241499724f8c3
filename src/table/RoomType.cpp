#include "table/RoomType.h"

namespace poker::table {

constinit RoomType RoomType::ALL{"ALL", -1};
constinit RoomType RoomType::SMALL{"SMALL", 0};
constinit RoomType RoomType::MIDDLE{"MIDDLE", 1};
constinit RoomType RoomType::BIG{"BIG", 2};
constinit RoomType RoomType::HIGH{"HIGH", 3};

const std::vector<RoomType*>& RoomType::all() {
    static const std::vector<RoomType*> rooms{&SMALL, &MIDDLE, &BIG, &HIGH};
    return rooms;
}

RoomType* RoomType::getTypeByValue(const Text& value) {
    for (RoomType* room : all()) {
        if (value == room->value) return room;
    }
    return nullptr;
}

RoomType* RoomType::getTypeById(int id) {
    for (RoomType* room : all()) {
        if (room->id == id) return room;
    }
    return nullptr;
}

RoomType* RoomType::getTypeByMinBet(double blind) {
    RoomType* found = nullptr;
    for (RoomType* room : all()) {
        if (room->minBet <= blind) found = room;
    }
    return found;
}

} // namespace poker::table
