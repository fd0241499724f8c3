#pragma once

#include "game/view/TableMeasures.h"

namespace poker::game {

// Of a small table, whose croupier deals from there.
inline TableMeasures cardMeasures(Point croupier) {
    TableMeasures all;
    all.handCardWidth = 10;
    all.handCardHeight = 15;
    all.handOpenCardWidth = 20;
    all.handOpenCardHeight = 30;
    all.boardCardWidth = 30;
    all.boardCardHeight = 45;
    all.croupierBounds = {croupier.x, croupier.y, 60, 80};
    all.flop = {200, 100};
    return all;
}

} // namespace poker::game
