#pragma once

#include "kernel/Object.h"
#include "table/TableCriteria.h"

namespace poker::player {
class UserFriendModel;
}

namespace poker::tourney {

// The question before a player gives up his tourney (popup/Windows.h). With both, he leaves it for a friend's
// table.
struct LeaveTourneyOpening {
    Maybe<table::TableCriteria> tableCriteria;
    Ref<player::UserFriendModel> userFriendModel;
};

} // namespace poker::tourney
