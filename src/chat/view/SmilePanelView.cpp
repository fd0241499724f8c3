#include "chat/view/SmilePanelView.h"

#include "chat/view/SmilesDataModel.h"
#include "display/Touch.h"
#include "kit/ScrollContainer.h"
#include "popup/CloseViewManager.h"

namespace poker::chat {

namespace {
// Of the stage's height, in percent.
constexpr assets::Size WIDTH{48, 33};
constexpr assets::Size HEIGHT{28, 21};
// Of the panel's width.
constexpr assets::Size CELLS{0.98, 0.94};
constexpr int COLUMNS = 8;
} // namespace

SmilePanelView::SmilePanelView() {
    const double width = SHP(WIDTH);
    const double height = SHP(HEIGHT);
    setSize(width, height);
    setBackgroundSkin(scale9("popupClaimBg"));

    outside_->setAlpha(0);
    outside_->listen(TouchEvent::TOUCH, this, [this](const TouchEvent& event) {
        if (event.phase == TouchPhase::ENDED) removeFromParent();
    });
    addChild(outside_);

    const auto grid = add(make<ScrollContainer>(),
                          {.left = 0.02 * width, .right = 0.02 * width, .top = 0.05 * height, .bottom = 0});
    grid->setScrollsHorizontally(false);
    grid->setScrollBars(ScrollBars::NONE);
    const auto flow = make<FlowLayout>();
    flow->setGap(2);
    flow->setPadding(2, 2, 1, 2);
    grid->group().setLayout(flow);
    const double side = width * CELLS / COLUMNS;
    for (const Smile& smile : SmilesDataModel::instance()->smiles()) {
        if (smile.isInvisible) continue;
        const auto cell = make<Button>();
        cell->setUnstyled();
        cell->setHasLabel(false);
        cell->setSkin(picture(smile.textureName));
        cell->setSize(side, side);
        cell->listen(ControlEvent::TRIGGERED, this,
                     [this, code = smile.textRepresentation] { raiseBubbling(ON_SMILE_TRIGGERED, code); });
        grid->group().addChild(cell);
    }
}

void SmilePanelView::onAddedToStage() {
    LayoutGroup::onAddedToStage();
    outside_->setWidth(stage()->stageWidth()); // the window may have grown
    outside_->setHeight(stage()->stageHeight());
    popup::CloseViewManager::getInstance().mapView(
        *this, bind(this, [](DisplayObject& panel) { panel.removeFromParent(); }));
}

} // namespace poker::chat
