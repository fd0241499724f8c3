/*
 * Fills the buy-in and rebuy windows with fixed amounts and registers four gallery pages, two for
 * each window. A builder takes one flag for the state and returns the window as a plain popup;
 * opened then puts a popup container on the stage and shows the window in it. Windows are built
 * when a page is opened, while isAdded registers the pages during static initialisation.
 */
#include "Pages.h"
#include "controls/View.h"
#include "game/popups/PopupBuyInView.h"
#include "game/popups/PopupRebuyView.h"
#include "popup/PopupRootContainer.h"

// The windows that bring chips to a table, in each of their states.
namespace poker::gallery {

namespace {

Ref<popup::BasePopupView> buyIn(bool isEnough) {
    auto window = make<game::PopupBuyInView>();
    window->setTitle(phrase("popups.buyIn.caption"));
    window->setMinDeposit(80);
    window->setMaxDeposit(800);
    window->setSliderStep(8);
    window->setDeposit(480);
    // The poor player's 300 covers the minimum of 80 but not the chosen 480, hence the other
    // button mode.
    window->setPlayerChips(isEnough ? 125000 : 300);
    window->setCountDown(" (00:09)");
    isEnough ? window->setActionButtonPlayMode() : window->setActionButtonBuyMode();
    return window;
}

Ref<popup::BasePopupView> rebuy(bool isAllowed) {
    auto window = make<game::PopupRebuyView>();
    window->setTitle(phrase("popups.reBuy.caption"));
    window->setOnTableChips(isAllowed ? 300 : 800);
    window->setPlayerChips(125000);
    window->setSliderStep(8);
    isAllowed ? window->allow() : window->disallow();
    window->setDeposits(isAllowed ? 300 : 80, 800);
    isAllowed ? window->setContinueButtonOkMode() : window->setContinueButtonPlayMode();
    if (!isAllowed) return window;
    window->setSliderValue(300, 800, 500);
    window->setDeposit(500);
    // The 500 chosen less the 300 already on the table.
    window->setIncreaseChips(200);
    return window;
}

template <auto window, bool isUsual>
Ref<DisplayObject> opened(GpuStage& stage) {
    auto layer = make<popup::PopupRootContainer>();
    stage.addChild(layer);
    layer->showPopup(*window(isUsual));
    return layer;
}

const bool isAdded = addPages([] {
    return std::vector<Page>{{"chips-buyIn", opened<buyIn, true>, EACH_LANGUAGE},
                             {"chips-buyIn-poor", opened<buyIn, false>, EACH_LANGUAGE},
                             {"chips-rebuy", opened<rebuy, true>, EACH_LANGUAGE},
                             {"chips-rebuy-full", opened<rebuy, false>, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
