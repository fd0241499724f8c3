#pragma once

#include "kit/Button.h"

namespace poker::lobby {

// The tab at the panel's edge. Its caption reads from bottom to top, above the arrow while the panel is
// closed, below it while that is open.
class LobbyWebCamButton final : public Styled<LobbyWebCamButton, Button> {
public:
    LobbyWebCamButton();

    // Whether it offers the web-cams, and not the way back.
    void setWebCamButtonState(bool isClosed);
    void setGap(double gap) { setStyle(captionGap_, gap); }

    DisplayObject* hitTest(Point point) override;

protected:
    void draw() override;

private:
    bool isClosed_ = true;
    Style<double> captionGap_{0};
    Ref<DisplayObject> lines_[2];
};

} // namespace poker::lobby
