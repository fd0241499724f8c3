#pragma once

#include "controls/View.h"

namespace poker::chat {

// The smiles to choose from. It goes with a touch that ends on it or below it, and with the back key.
class SmilePanelView final : public Styled<SmilePanelView, LayoutGroup> {
public:
    // With the smile's code. It bubbles.
    static constexpr EventName<ControlEvent, Text> ON_SMILE_TRIGGERED{"on_smile_triggered"};

    SmilePanelView();

protected:
    void onAddedToStage() override;

private:
    Ref<DisplayObject> outside_ = make<Quad>(1, 1, 0);
};

} // namespace poker::chat
