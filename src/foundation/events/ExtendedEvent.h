#pragma once

#include "kernel/Event.h"

namespace poker::foundation {

// An event that the application dispatcher can raise again and again without making a new one. Listeners copy
// out what they need: once they have returned, the data is gone.
class ExtendedEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
};

} // namespace poker::foundation
