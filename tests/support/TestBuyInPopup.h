#pragma once

#include "game/flow/IBuyInPopup.h"
#include "kernel/Object.h"

namespace poker {

// Stays open until the test closes it.
struct TestBuyInPopup : Object, game::IBuyInPopup {
    void open(const game::BuyInOpening& latest, const Callback<>& onClosed) override {
        ++openings;
        opening = latest;
        onClosed_ = onClosed;
    }
    void close() override {
        if (onClosed_) std::exchange(onClosed_, {})();
    }
    bool isOpen() const { return static_cast<bool>(onClosed_); }

    int openings = 0;
    game::BuyInOpening opening; // the latest

private:
    Callback<> onClosed_;
};

} // namespace poker
