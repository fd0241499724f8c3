#pragma once

#include "kernel/Event.h"

namespace poker {

class DisplayObject;

// What happens to a display object. Bubbling ones go on to the parents until a listener stops them.
class DisplayEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    // The object that it happened to.
    DisplayObject* target() const noexcept { return target_; }
    // Parents further up don't get this event.
    void stopPropagation() noexcept { isPropagationStopped_ = true; }

    static constexpr EventName<DisplayEvent> REMOVED_FROM_STAGE{"removedFromStage"};
    static constexpr EventName<DisplayEvent> RESIZE{"resize"};

private:
    friend class DisplayObject;
    DisplayObject* target_ = nullptr;
    bool isPropagationStopped_ = false;
};

} // namespace poker
