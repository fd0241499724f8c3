#include "game/view/MetaTable.h"

#include "kernel/Error.h"

namespace poker::game {

namespace {

void normalizePoint(Point& point, double xScaleDiff, double yScaleDiff) {
    point = {point.x / xScaleDiff, point.y / yScaleDiff};
}

} // namespace

void PlaceMeta::normalize(double xScaleDiff, double yScaleDiff) {
    for (Point* point : {&position, &sight, &chair, &bet, &cards, &dealer})
        normalizePoint(*point, xScaleDiff, yScaleDiff);
}

MetaTable::MetaTable(Text tableName, const Items& seats, const Items& sights, const Items& chairs,
                     const Items& bets, const Items& cards, const Items& dealers, const Items& potItems)
    : name(std::move(tableName)) {
    if (seats.empty()) throw Error("The table " + std::string(name) + " has no seats");
    avatarWidth = seats.front().width;
    avatarHeight = seats.front().height;
    for (std::size_t i = 0; i < seats.size(); ++i) {
        const auto point = [&](const Items& items) -> Point {
            if (i >= items.size())
                throw Error("The table " + std::string(name) + " lacks a point for the seat " +
                            std::to_string(i));
            return {items[i].x, items[i].y};
        };
        placesMeta.push_back(
            {point(seats), point(sights), point(chairs), point(bets), point(cards), point(dealers)});
    }
    for (const Item& pot : potItems)
        pots.push_back({pot.x, pot.y});
}

const PlaceMeta& MetaTable::getPlaceMetaByIndex(int index) const {
    if (index < 0 || index >= static_cast<int>(placesMeta.size()))
        throw Error("The table " + std::string(name) + " has no seat " + std::to_string(index));
    return placesMeta[static_cast<std::size_t>(index)];
}

void MetaTable::normalize(double xScaleDiff, double yScaleDiff) {
    const double ratio = avatarWidth / avatarHeight;
    avatarHeight /= yScaleDiff;
    avatarWidth = avatarHeight * ratio;
    for (PlaceMeta& place : placesMeta)
        place.normalize(xScaleDiff, yScaleDiff);
    for (Point& pot : pots)
        normalizePoint(pot, xScaleDiff, yScaleDiff);
}

} // namespace poker::game
