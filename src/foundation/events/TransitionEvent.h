#pragma once

#include "kernel/Event.h"

namespace poker::foundation {

// The transition overlay.
class TransitionEvent : public Event {
public:
    using Event::Event;

    static constexpr EventName<TransitionEvent> SHOW_TRANSITION{"show_transition"};
    static constexpr EventName<TransitionEvent> HIDE_TRANSITION{"hide_transition"};
};

} // namespace poker::foundation
