#include "bonus/popups/PopupBonusView.h"

#include "bonus/MiniGamesPictures.h"
#include "bonus/automate/AutomateView.h"
#include "controls/View.h"

namespace poker::bonus {

PopupBonusView::PopupBonusView() {
    const double side = SHP(Size{88, 75});
    setSize(side, side);
    setTabPanelVerticalAlign(VerticalAlign::MIDDLE);
    setSidePanelDataProvider({page<AutomateView>({.type = AutomateView::TYPE,
                                                  .titleLocaleTag = "popups.bonus.automate.caption",
                                                  .buttonLabelTag = "popups.bonus.automate.caption"}),
                              page<WheelOfFortuneView>({.type = WheelOfFortuneView::CAPTION,
                                                        .titleLocaleTag = "popups.bonus.wheel.caption",
                                                        .buttonLabelTag = "popups.bonus.wheel.caption"})});
}

void PopupBonusViewMediator::initialize() {
    view->setTabPanelEnabled(false);
    view->setShowLoadingBar(true);
    loaded_ = pictures->use(bind(this, &PopupBonusViewMediator::showFirstPage));
}

void PopupBonusViewMediator::showFirstPage() {
    view->setTabPanelEnabled(true);
    view->setShowLoadingBar(false);
    const bool isWheel = view->data.openPage == WheelOfFortuneView::CAPTION;
    view->showViewByType(isWheel ? WheelOfFortuneView::CAPTION : AutomateView::TYPE);
}

// The next one is made anew, with the pictures that are loaded then.
void PopupBonusViewMediator::destroy() {
    popups->clearFromPool<PopupBonusView>();
    loaded_ = nullptr;
}

} // namespace poker::bonus
