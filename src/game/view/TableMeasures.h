#pragma once

#include "display/Geometry.h"

namespace poker::game {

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
    double stackScale = 1;    // on a screen that isn't wide the felt is smaller, and the stacks stand closer
    Rectangle croupierBounds; // x and y are the middle of the lower edge: cards and chips come from there
    Point flop;               // the middle of the five board cards
    Point croupierPoint() const { return {croupierBounds.x, croupierBounds.y}; }
};

} // namespace poker::game
