#pragma once

#include "player/user/records/UserContracts.h"

namespace poker::player {

// The answer of "getPokerFriendsGlobalIds".
struct PokerFriendsContract : PokerFriendsGlobalIdsContract {
    List<Text> unconfirmedFriendsGlobalIds; // whom the player has asked
    RECORD_FIELDS(PokerFriendsContract, base<PokerFriendsGlobalIdsContract>, unconfirmedFriendsGlobalIds)
};

} // namespace poker::player
