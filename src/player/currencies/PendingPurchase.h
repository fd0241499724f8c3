#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "foundation/models/Watched.h"
#include "mvc/Injector.h"

namespace poker::player {

// Whether something that the player pays for with his coins or chips is on its way to the server. There is
// one at a time: whoever clicks twice buys once.
struct PendingPurchase : Object {
    foundation::Watched<bool> isPending{false};

    // Until the command has ended, however it does.
    void follow(foundation::AsyncCommand& purchase) {
        isPending.set(true);
        purchase.registerCompleteCallback(bind(this, [this] { isPending.set(false); }));
    }
};

class NoPendingPurchaseGuard : public Object {
public:
    bool approve() const { return !purchase->isPending; }

private:
    Inject<PendingPurchase> purchase;
};

} // namespace poker::player
