#pragma once

#include "display/Touch.h"
#include "kit/PopUpLayer.h"

namespace poker::popup {

// A small panel that goes when something else is touched, or covers it.
class ExtendedPopupGroup : public LayoutGroup {
public:
    ExtendedPopupGroup() { setSolid(true); }

    virtual void close(bool isDisposed = false) { isDisposed ? dispose() : removeFromParent(); }

protected:
    void onAddedToStage() override {
        LayoutGroup::onAddedToStage();
        stage()->listen(TouchEvent::TOUCH, this, &ExtendedPopupGroup::onTouch);
        stage()->listen(PopUpLayer::COVER, this, &ExtendedPopupGroup::onCover);
    }
    void onRemovedFromStage() override {
        stage()->unlisten(TouchEvent::TOUCH, this, &ExtendedPopupGroup::onTouch);
        stage()->unlisten(PopUpLayer::COVER, this, &ExtendedPopupGroup::onCover);
    }

private:
    void onCover() { close(); }
    void onTouch(TouchEvent& event) {
        if (event.phase == TouchPhase::BEGAN && !contains(*event.target())) close();
    }
};

} // namespace poker::popup
