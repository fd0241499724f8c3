#pragma once

#include "kernel/Any.h"

namespace poker {

// The text that identifies an event. It must outlive every event and listener of that type: a constant.
struct EventType {
    constexpr EventType(const char* text) : EventType(std::string_view(text)) {}
    constexpr EventType(std::string_view text) : name(text), hash(14695981039346656037ULL) {
        for (const char c : text)
            hash = (hash ^ static_cast<unsigned char>(c)) * 1099511628211ULL;
    }
    friend constexpr bool operator==(const EventType& a, const EventType& b) {
        return a.hash == b.hash && a.name == b.name;
    }

    std::string_view name;
    std::uint64_t hash;
};

// An event type together with the class of event that carries it, so that neither raiser nor listener repeats
// it.
template <class E>
struct EventName : EventType {
    using EventType::EventType;
};

class Event : public Object {
public:
    explicit Event(EventType type) noexcept : type_(type) {}

    std::string_view type() const noexcept { return type_.name; }
    const EventType& eventType() const noexcept { return type_; }

    // Listeners further down the order don't get this event.
    void stopImmediatePropagation() noexcept { stopped_ = true; }
    bool isStopped() const noexcept { return stopped_; }

private:
    friend class EventDispatcher;
    EventType type_;
    bool stopped_ = false;
};

// An event that carries one value.
class DataEvent : public Event {
public:
    explicit DataEvent(EventType type, Any value = {}) noexcept : Event(type), data(std::move(value)) {}
    Any data;
};

} // namespace poker

template <>
struct std::hash<poker::EventType> {
    std::size_t operator()(const poker::EventType& type) const noexcept { return type.hash; }
};
