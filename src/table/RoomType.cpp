#include "table/RoomType.h"

#include <algorithm>

#include "kernel/Error.h"

namespace poker::table {

constinit RoomType RoomType::ALL{"ALL", -1};
constinit RoomType RoomType::SMALL{"SMALL", 0};
constinit RoomType RoomType::MIDDLE{"MIDDLE", 1};
constinit RoomType RoomType::BIG{"BIG", 2};
constinit RoomType RoomType::HIGH{"HIGH", 3};

namespace {

template <class Rooms, class Condition>
RoomType* findRoom(const Rooms& rooms, Condition condition) {
    const auto room = std::find_if(rooms.begin(), rooms.end(), condition);
    return room == rooms.end() ? nullptr : *room;
}

} // namespace

const std::array<RoomType*, 4>& RoomType::all() {
    static constexpr std::array<RoomType*, 4> rooms{&SMALL, &MIDDLE, &BIG, &HIGH};
    return rooms;
}

RoomType* RoomType::getTypeByValue(const Text& value) {
    return findRoom(all(), [&](const RoomType* room) { return value == room->value; });
}

RoomType* RoomType::getTypeById(int id) {
    return findRoom(all(), [&](const RoomType* room) { return room->id == id; });
}

RoomType* RoomType::getTypeByMinBet(double blind) {
    RoomType* found = nullptr;
    for (RoomType* room : all()) {
        if (room->minBet <= blind) found = room;
    }
    return found;
}

RoomType& RoomType::neighbour(double blind, int step) {
    const RoomType* room = getTypeByMinBet(blind);
    if (!room) throw ArgumentError("Index is not valid: -1");
    return *all()[static_cast<std::size_t>(std::clamp(room->id + step, 0, 3))];
}

} // namespace poker::table
