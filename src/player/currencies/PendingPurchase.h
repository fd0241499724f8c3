#pragma once

#include <unordered_set>

#include "foundation/commands/AsyncCommand.h"
#include "kernel/Signal.h"
#include "kernel/Subject.h"

namespace poker::player {

// What the player pays for with his coins or chips, while it is on its way to the server. There is one
// purchase at a time: whoever clicks twice buys once. One that stays unanswered makes way for others, but not
// for another of its kind: that might be paid twice.
class PendingPurchase : public Object {
public:
    static constexpr double PATIENCE_MILLISECONDS = 5000;

    // Until the command has ended, however it does. Its kind is the event that has started it.
    void follow(foundation::AsyncCommand& purchase, const EventType& kind);
    // Whether one of this kind has to wait.
    bool blocks(const EventType& kind) const { return isFresh_ || pending_.contains(kind); }
    Signal<> changed;
    Signal<> ended; // also when it has made way: others can be started

private:
    void makeWay();

    std::unordered_set<EventType> pending_;
    bool isFresh_ = false;
    Subject latest_{this};
};

template <const auto& kind>
class NoPendingPurchaseGuard : public Object {
public:
    bool approve() const { return !purchase->blocks(kind); }

private:
    Inject<PendingPurchase> purchase;
};

} // namespace poker::player
