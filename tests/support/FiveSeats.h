#pragma once

#include "game/PokerGameModel.h"
#include "game/view/IGameObjectDescriptor.h"
#include "game/view/MetaTable.h"

namespace poker::game {

// A hold'em table for five, with its layout.
inline void openFiveSeats(PokerGameModel& game, IGameObjectDescriptor& layouts) {
    const auto table = make<table::TableModel>();
    table->init({.id = 5,
                 .minBlind = 50,
                 .pokerType = "HOLDEM",
                 .gameType = "REGULAR",
                 .placesCount = 5,
                 .name = "Lisbon"});
    game.initGame(table);
    layouts.init();
    game.metaTable = layouts.determinePreferredMetaTable(5, false, false);
}

// What the server says of a player. Without a guid his seat is free.
inline void tell(PokerGameModel& game, const table::PokerPlayerContract& player) {
    const table::UpdatePokerPlayerContract update{player};
    game.onPlayerUpdate(&update);
}

} // namespace poker::game
