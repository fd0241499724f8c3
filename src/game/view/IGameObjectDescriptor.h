#pragma once

#include "display/Geometry.h"
#include "kernel/Object.h"

namespace poker::game {

class MetaTable;

// What all tables share, in the units of the felt.
struct TableMeasures {
    double tableWidth = 0;
    double tableHeight = 0;
    double handCardWidth = 0; // as it is dealt, face down
    double handCardHeight = 0;
    double handOpenCardWidth = 0;
    double handOpenCardHeight = 0;
    double boardCardWidth = 0;
    double boardCardHeight = 0;
    double dealerChipSize = 0;
    double betContainerWidth = 0;
    double betContainerHeight = 0;
    double chipSize = 0;      // its width
    Rectangle croupierBounds; // x and y are the middle of the lower edge: cards and chips come from there
    Point flop;               // the middle of the five board cards
    Point croupierPoint() const { return {croupierBounds.x, croupierBounds.y}; }
};

// Knows where everything is on every table.
class IGameObjectDescriptor {
public:
    virtual ~IGameObjectDescriptor() = default;
    // Once the main pictures are there. Later changes of the stage change nothing.
    virtual void init() {}
    const TableMeasures& measures() const noexcept { return measures_; }
    // None when there is no such table. Only tables with video look otherwise for a VIP.
    virtual Ref<MetaTable> determinePreferredMetaTable(int placeCount, bool isVideo, bool isVip) const = 0;

protected:
    TableMeasures measures_;
};

} // namespace poker::game
