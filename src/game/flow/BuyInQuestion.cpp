#include "game/flow/BuyInQuestion.h"

#include "game/flow/SeatEvents.h"
#include "table/GameEvent.h"

namespace poker::game {

using table::GameEvent;

void BuyInQuestion::ask(const BuyInOpening& opening, Callback<double> onAnswer) {
    onAnswer_ = std::move(onAnswer);
    bus->listen(GameEvent::ON_BUY_IN, this, [this](const BuyIn& buyIn) { answer(buyIn.amount); });
    popup->open(opening, bind(this, [this] { answer(0); }));
}

void BuyInQuestion::answer(double amount) {
    endSubscriptions();
    std::exchange(onAnswer_, {})(amount);
}

void BuyInQuestion::withdraw() {
    endSubscriptions();
    if (std::exchange(onAnswer_, {})) popup->close();
}

} // namespace poker::game
