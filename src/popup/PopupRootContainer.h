#pragma once

#include "display/Image.h"
#include "kit/Control.h"

namespace poker::popup {

// The layer of the popups. Everything under the topmost one is dimmed.
class PopupRootContainer final : public DisplayContainer {
public:
    // On top, also when it shows already; in the middle of the stage, and again when either's size changes.
    void showPopup(Control& popup);
    void removePopup(Control& popup, bool isDisposed = false);
    bool isOverlay(const DisplayObject* target) const noexcept { return target == overlay_.get(); }

protected:
    void onAddedToStage() override;
    void onRemovedFromStage() override;

private:
    void onPopupResize(ControlEvent& event);
    void fillStage();
    void placeOverlay();

    Ref<Quad> overlay_ = make<Quad>(1, 1, 0x000000);
};

} // namespace poker::popup
