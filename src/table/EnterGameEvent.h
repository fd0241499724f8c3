#pragma once

#include "kernel/Event.h"
#include "kernel/Promise.h"

namespace poker::game {
class EntryGamePointData;
class PokerGameModel;
} // namespace poker::game

namespace poker::table {

class EnterGameTablePayload;

// Entering a table: which one, where the player came from, and who waits for the end of it.
class EnterGameEvent : public Event {
public:
    using GameDeferred = Deferred<Ref<game::PokerGameModel>>;

    explicit EnterGameEvent(EventType type, Ref<EnterGameTablePayload> tablePayload = {},
                            Ref<game::EntryGamePointData> entryData = {}, Ref<GameDeferred> deferred = {})
        : Event(type),
          tablePayload_(std::move(tablePayload)),
          entryData_(std::move(entryData)),
          deferred_(std::move(deferred)) {}

    const Ref<EnterGameTablePayload>& tablePayload() const noexcept { return tablePayload_; }
    const Ref<game::EntryGamePointData>& entryData() const noexcept { return entryData_; }
    const Ref<GameDeferred>& deferred() const noexcept { return deferred_; }

    static constexpr EventName<EnterGameEvent> ENTER_GAME{"enter_game"};

private:
    Ref<EnterGameTablePayload> tablePayload_;
    Ref<game::EntryGamePointData> entryData_;
    Ref<GameDeferred> deferred_;
};

} // namespace poker::table
