#include "popup/PopupRootContainer.h"

#include "display/GpuStage.h"

namespace poker::popup {

namespace {
void center(DisplayObject& popup, const GpuStage& stage) {
    popup.moveTo((stage.stageWidth() - popup.width()) / 2, (stage.stageHeight() - popup.height()) / 2);
}
} // namespace

void PopupRootContainer::onAddedToStage() {
    overlay_->setAlpha(0.5);
    fillStage();
    stage()->listen(DisplayEvent::RESIZE, this, &PopupRootContainer::fillStage);
}
void PopupRootContainer::onRemovedFromStage() {
    stage()->unlisten(DisplayEvent::RESIZE, this, &PopupRootContainer::fillStage);
}
void PopupRootContainer::fillStage() {
    overlay_->setWidth(stage()->stageWidth());
    overlay_->setHeight(stage()->stageHeight());
    for (std::size_t i = 0; i < numChildren(); ++i) {
        if (childAt(i) != overlay_.get()) center(*childAt(i), *stage());
    }
}

void PopupRootContainer::showPopup(Control& popup) {
    popup.listen(ControlEvent::RESIZE, this, &PopupRootContainer::onPopupResize);
    if (stage()) center(popup, *stage());
    addChild(Ref<DisplayObject>(&popup));
    placeOverlay();
}

void PopupRootContainer::removePopup(Control& popup, bool isDisposed) {
    if (popup.parent() != this) return;
    popup.unlisten(ControlEvent::RESIZE, this, &PopupRootContainer::onPopupResize);
    isDisposed ? popup.dispose() : popup.removeFromParent();
    placeOverlay();
}

void PopupRootContainer::onPopupResize(ControlEvent& event) {
    DisplayObject& resized = *event.target(); // it may be a control inside
    if (resized.parent() == this && stage()) center(resized, *stage());
}

void PopupRootContainer::placeOverlay() {
    overlay_->removeFromParent();
    if (numChildren() > 0) addChildAt(overlay_, numChildren() - 1);
}

} // namespace poker::popup
