#include "player/currencies/PendingPurchase.h"

#include "kernel/Loop.h"

namespace poker::player {

void PendingPurchase::follow(foundation::AsyncCommand& purchase, const EventType& kind) {
    pending_.insert(kind);
    isFresh_ = true;
    latest_.renew();
    purchase.registerCompleteCallback(latest_.bind([this] { makeWay(); }));
    purchase.registerCompleteCallback(bind(this, [this, kind] {
        pending_.erase(kind);
        changed.dispatch();
        ended.dispatch();
    }));
    Loop::current().after(PATIENCE_MILLISECONDS, latest_.bind([this] { makeWay(); }));
    changed.dispatch();
}

void PendingPurchase::makeWay() {
    latest_.renew();
    isFresh_ = false;
    changed.dispatch();
    ended.dispatch();
}

} // namespace poker::player
