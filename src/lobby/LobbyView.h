#pragma once

#include "controls/View.h"

namespace poker::lobby {

// Where the player chooses what to play.
class LobbyView final : public StageGroup {
public:
    LobbyView();
};

} // namespace poker::lobby
