#pragma once

#include "display/Touch.h"
#include "kernel/Subject.h"
#include "kit/IconPosition.h"
#include "kit/PopUpLayer.h"

namespace poker {

// A bubble that points at something. Raises "close" when it closes.
//
// One for a single use comes from show(). An owner with much to show keeps one and opens it again and again;
// contents are only lent to it.
class Callout : public Styled<Callout, Control> {
public:
    static Ref<Callout> show(Ref<DisplayObject> content, DisplayObject& origin,
                             std::vector<IconPosition> sides = {IconPosition::BOTTOM, IconPosition::TOP,
                                                                IconPosition::RIGHT, IconPosition::LEFT},
                             bool isModal = false, const std::string& styleName = "");

    // Shows the content beside the origin, in place of what it shows already. It closes when the origin
    // leaves the stage.
    void open(Ref<DisplayObject> content, DisplayObject& origin);
    void close();
    bool isOpen() const noexcept { return static_cast<bool>(content_); }
    const Ref<DisplayObject>& content() const noexcept { return content_; }

    // The sides of the origin that it may take; the first with room for it is taken.
    void setSides(std::vector<IconPosition> sides) { sides_ = std::move(sides); }
    // Modal: with an overlay under it, by default one that cannot be seen and takes the touches.
    void setModal(bool isModal, PopUpLayer::Overlay overlay = {}) {
        isModal_ = isModal;
        overlay_ = std::move(overlay);
    }
    // Which touches close it: those that begin outside it (on at first), those that end there.
    void setClosingTouches(bool onBegin, bool onEnd) {
        closesOnBegin_ = onBegin;
        closesOnEnd_ = onEnd;
    }

    void setBackgroundSkin(Ref<DisplayObject> skin) { setStyle(skin_, std::move(skin), SKIN); }
    // The arrow on each side of the bubble, and how far it is from it; negative overlaps.
    void setArrowSkin(IconPosition side, Ref<DisplayObject> skin, double gap = 0);
    void setPadding(double padding) { setStyle(padding_, padding); }

protected:
    void draw() override;
    void onRemovedFromStage() override;
    // Called after measuring, while the origin is on the stage.
    virtual void placeAtOrigin(const DisplayObject& origin);

private:
    void onStageTouch(TouchEvent& event);
    void releaseContent();
    void showArrow(const Ref<DisplayObject>& arrow);

    Ref<DisplayObject> content_;
    Weak<DisplayObject> origin_;
    Subject opening_{this};
    std::vector<IconPosition> sides_{IconPosition::BOTTOM, IconPosition::TOP, IconPosition::RIGHT,
                                     IconPosition::LEFT};
    bool isModal_ = false;
    PopUpLayer::Overlay overlay_;
    bool closesOnBegin_ = true;
    bool closesOnEnd_ = false;
    int touch_ = -1; // the last that began while it was open
    Style<Ref<DisplayObject>> skin_;
    Style<Ref<DisplayObject>> arrows_[4];
    Style<double> gaps_[4]{};
    Style<double> padding_{0};
    Ref<DisplayObject> shownSkin_;
    Ref<DisplayObject> shownArrow_;
};

} // namespace poker
