#pragma once

#include "kernel/Event.h"

namespace poker::foundation {

// The program raises it by raise(), as any other. dispatchEventWith() uses one event again and again: there
// listeners copy out what they need, as the data is gone once they have returned.
class ExtendedEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
};

} // namespace poker::foundation
