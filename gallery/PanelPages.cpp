#include "Pages.h"
#include "game/panel/ActionPanelViews.h"

// The action panel with each of its rows.
namespace poker::gallery {

namespace {

using namespace game;

template <class Panel>
Ref<DisplayObject> panels(GpuStage&) {
    auto all = make<DisplayContainer>();
    int place = 0;
    const auto add = [&](void (IActionPanelView::*show)(), bool canRaise) {
        auto panel = make<Panel>();
        all->addChild(panel);
        panel->updateSlider(100, 100000000, 100, 12345678);
        for (const auto& [name, value] : {std::pair{BetPoint::FIVE, 3e7},
                                          {BetPoint::SEVEN_FIVE, 4.5e7},
                                          {BetPoint::BANK, 6e7},
                                          {BetPoint::ALL_IN, 1e8}})
            panel->updateButtonPoint(name, canRaise || value > 4e7, value);
        panel->setEnableSlider(canRaise);
        panel->setEnableBetRaiseButton(canRaise);
        panel->setBetPanelEnabled(canRaise);
        (panel.get()->*show)();
        panel->validate();
        if (canRaise) { // the first tap opens the slider
            if (auto* row = dynamic_cast<ButtonGroup*>(panel->childAt(panel->numChildren() - 1)))
                row->buttonAt(2)->raiseBubbling(ControlEvent::TRIGGERED);
            panel->validate();
        }
        panel->moveTo(place % 2 * 340, (place < 2 ? 294 : 364) - panel->height());
        ++place;
    };
    add(&IActionPanelView::showActionPanel, true);
    add(&IActionPanelView::showActionPanel, false);
    add(&IActionPanelView::showAutoActionPanel, false);
    add(&IActionPanelView::showActionShowDownPanel, false);
    return all;
}

const bool isAdded = addPages([] {
    return std::vector<Page>{{"panel", panels<MobileActionPanelView>, EACH_LANGUAGE},
                             {"panel-browser", panels<ActionPanelView>, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
