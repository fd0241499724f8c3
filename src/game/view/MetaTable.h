#pragma once

#include <vector>

#include "display/Geometry.h"
#include "kernel/Object.h"

namespace poker::game {

// Where the things of one seat are on the felt.
struct PlaceMeta {
    Point position; // the middle of the seat: chips and cards fly from here and to here
    Point sight;    // what its chair faces
    Point chair;
    Point bet;
    Point cards;
    Point dealer;
};

// How a table is laid out. All tables of a kind share one.
class MetaTable : public Object {
public:
    Text name;
    std::vector<PlaceMeta> placesMeta;
    std::vector<Point> pots; // the main pot first
    double avatarWidth = 0;
    double avatarHeight = 0;

    // Throws an Error for a seat that the layout doesn't have.
    const PlaceMeta& getPlaceMetaByIndex(int index) const;
};

} // namespace poker::game
