#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "game/PokerGameModel.h"

namespace poker::game {

// Calls back when nobody shows the hand any more: it is cleared, or its table closed. The model doesn't keep
// the owner.
template <class T, class Method>
void onHandGone(PokerGameModel& game, T* owner, Method method) {
    const Callback<> gone = bind(owner, method);
    gone.letGoOf(owner);
    game.listen(PokerGameEvent::BEFORE_GAME, gone);
    game.listen(PokerGameEvent::AFTER_GAME, gone);
    game.listen(PokerGameEvent::DESTROY_GAME, gone);
}

// Something that the table shows, and that takes its time.
class HandStep : public foundation::AsyncCommand {
protected:
    // Later answers reach nobody.
    void finish() {
        endSubscriptions();
        logger->debug("complete");
        dispatchComplete(true);
    }
    void finishAfter(double seconds) { Loop::current().after(seconds * 1000, bind(this, &HandStep::finish)); }

    Inject<ILogger> logger;
    Inject<PokerGameModel> game;
};

} // namespace poker::game
