#pragma once

#include "game/flow/IBuyInPopup.h"
#include "kernel/Object.h"

namespace poker {

// Stays open until the test closes it.
struct TestBuyInPopup : Object, game::IBuyInPopup {
    void open(bool closesAfterExpiry, const Callback<>& onClosed) override {
        ++openings;
        isLimited = closesAfterExpiry;
        onClosed_ = onClosed;
    }
    void close() override {
        if (onClosed_) std::exchange(onClosed_, {})();
    }
    bool isOpen() const { return static_cast<bool>(onClosed_); }

    int openings = 0;
    bool isLimited = false;

private:
    Callback<> onClosed_;
};

} // namespace poker
