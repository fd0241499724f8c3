#pragma once

#include "game/flow/IBuyInPopup.h"
#include "kernel/EventDispatcher.h"
#include "mvc/Injector.h"

namespace poker::game {

// One showing of the buy-in popup, and its one answer.
class BuyInQuestion final : public Object {
public:
    // The amount is 0 when the player declines. A popup that goes without an answer has declined for him.
    void ask(const BuyInOpening& opening, Callback<double> onAnswer);
    // The table is closed or the connection lost: nobody has refused anything.
    void withdraw();
    bool isOpen() const noexcept { return static_cast<bool>(onAnswer_); }

private:
    void answer(double amount);

    Inject<EventDispatcher> bus;
    Inject<IBuyInPopup> popup;
    Callback<double> onAnswer_;
};

} // namespace poker::game
