#pragma once

#include "display/Animator.h"
#include "kit/Tap.h"

namespace poker {
class Image;
class Label;
class Texture;
} // namespace poker

namespace poker::popup {

// A short message with an icon. Raises "triggered" when it is tapped and "cancel" when its time is up.
class PromptView final : public Styled<PromptView, Control> {
public:
    static constexpr EventName<ControlEvent> CANCEL{"cancel"};

    PromptView();
    ~PromptView() override;

    void show(const std::string& text, const Ref<Texture>& icon);
    // Without movements, time-out or text, ready for the next message.
    void reset();

    void tweenAlpha(double alpha, const Callback<>& onComplete = {});
    void tweenMove(double y);

    void setBackGroundSkin(Ref<DisplayObject> skin) { setStyle(background_, std::move(skin), SKIN); }
    void setIconSize(double size) { setStyle(iconSize_, size); }
    void setPadding(double padding) { setStyle(padding_, padding); }
    void setGap(double gap) { setStyle(gap_, gap); }

protected:
    void draw() override;

private:
    Style<Ref<DisplayObject>> background_;
    Style<double> iconSize_{NAN};
    Style<double> padding_{0};
    Style<double> gap_{0};
    Ref<Label> label_;
    Ref<Image> icon_;
    Ref<Tween> timeOut_;
    Ref<Tween> fade_;
    Ref<Tween> move_;
    Ref<Tap> tap_ = make<Tap>(*this);
};

} // namespace poker::popup
