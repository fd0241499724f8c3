#pragma once

#include "popup/Windows.h"
#include "support/TestContext.h"

namespace poker {

// Stands in for a window that others lead to. It stays open, and notes what it was opened with.
//
//     TestWindow<popup::MarketOpening> market{test};
//     EXPECT_EQ(market.openings.back().openPage, "chips.caption");
template <class Opening>
class TestWindow {
    struct StandIn final : Object, popup::Window<Opening> {
        void open(const Opening& opening, bool) override { openings.push_back(opening); }
        bool isOpen() const override { return !openings.empty(); }
        std::vector<Opening> openings;
    };
    Ref<StandIn> window_ = make<StandIn>();

public:
    explicit TestWindow(TestContext& test) { test.injector().map<popup::Window<Opening>>().toValue(window_); }
    std::vector<Opening>& openings = window_->openings;
};

} // namespace poker
