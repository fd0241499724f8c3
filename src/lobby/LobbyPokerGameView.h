#pragma once

#include "controls/View.h"

namespace poker::lobby {

// The lobby of the editions that show people at their tables.
class LobbyPokerGameView final : public StageGroup {
public:
    LobbyPokerGameView();
};

} // namespace poker::lobby
