#pragma once

#include "game/flow/IBuyInPopup.h"
#include "kernel/Subject.h"
#include "mvc/Injector.h"

namespace poker::popup {
class PopupManager;
}

namespace poker::game {

// Opens the buy-in popup for those who wait for its answer.
class BuyInPopup final : public Object, public IBuyInPopup {
public:
    void open(const BuyInOpening& opening, const Callback<>& onClosed) override;
    void close() override;

private:
    Inject<popup::PopupManager, LATE> popups; // a session without a screen has none
    Subject showing_{this};
};

} // namespace poker::game
