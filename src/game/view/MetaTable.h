#pragma once

#include <vector>

#include "game/view/TableMeasures.h"
#include "kernel/Object.h"
#include "kernel/Record.h"

namespace poker::game {

// A named rectangle of the layout file. The table's things name their point by x and y alone.
struct Item {
    Text name;
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;
    RECORD_FIELDS(Item, name, x, y, width, height)
};

// Where the things of one seat are on the felt.
struct PlaceMeta {
    Point position; // the middle of the seat: chips and cards fly from here and to here
    Point sight;    // what its chair faces
    Point chair;
    Point bet;
    Point cards;
    Point dealer;

    void normalize(double xScaleDiff, double yScaleDiff);
};

// How a table is laid out. All tables of a kind share one.
class MetaTable : public Object {
public:
    using Items = std::vector<Item>;

    MetaTable() = default;
    // The lists belong together by their order. Throws an Error when one is shorter than that of the seats.
    MetaTable(Text name, const Items& seats, const Items& sights, const Items& chairs, const Items& bets,
              const Items& cards, const Items& dealers, const Items& pots);

    Text name;
    std::vector<PlaceMeta> placesMeta;
    std::vector<Point> pots; // the main pot first
    double avatarWidth = 0;
    double avatarHeight = 0;
    TableMeasures measures;

    // Throws an Error for a seat that the layout doesn't have.
    const PlaceMeta& getPlaceMetaByIndex(int index) const;
    // From the units of the file to those of the felt. Avatars keep their proportions.
    void normalize(double xScaleDiff, double yScaleDiff);
};

} // namespace poker::game
