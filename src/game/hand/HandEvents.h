#pragma once

namespace poker {
class EventCommandMap;
}

namespace poker::game {

// While they are mapped, the open table shows the stages of its hands.
void mapHandEvents(EventCommandMap& events);
void unmapHandEvents(EventCommandMap& events);

} // namespace poker::game
