#pragma once

#include "foundation/events/ExtendedEvent.h"

namespace poker::game {

struct PlayerDecision;

// The player's own table action.
class PlayerEvent : public foundation::ExtendedEvent {
public:
    using foundation::ExtendedEvent::ExtendedEvent;

    static constexpr EventName<PlayerEvent, PlayerDecision> PLAYER_DO_ACTION{"player_do_action"};
};

} // namespace poker::game
