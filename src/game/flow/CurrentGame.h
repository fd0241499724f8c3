#pragma once

#include "mvc/Injector.h"

namespace poker {
class EventDispatcher;
class RememberedEvents;
} // namespace poker

namespace poker::game {

class PokerGameModel;

// The open table: that of the last "create_game", until it is closed.
class CurrentGame final : public Object {
public:
    Ref<PokerGameModel> get() const; // none in the lobby
    explicit operator bool() const { return static_cast<bool>(get()); }

    void announce(const Ref<PokerGameModel>& game);
    // Nothing if another table has taken its place.
    void forget(const PokerGameModel& game);

private:
    Inject<RememberedEvents> remembered;
    Inject<EventDispatcher> bus;
};

class NeedCurrentPokerGameGuard final : public Object {
public:
    bool approve() const { return static_cast<bool>(*current); }

private:
    Inject<CurrentGame> current;
};

class NoCurrentGameGuard final : public Object {
public:
    bool approve() const { return !*current; }

private:
    Inject<CurrentGame> current;
};

} // namespace poker::game
