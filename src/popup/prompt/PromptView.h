#pragma once

#include "controls/View.h"
#include "display/Animator.h"
#include "kit/Tap.h"

namespace poker::popup {

// A short message with an icon. Raises "triggered" when it is tapped and "cancel" when its time is up.
class PromptView final : public Styled<PromptView, LayoutGroup> {
public:
    static constexpr EventName<ControlEvent> CANCEL{"cancel"};

    PromptView();
    ~PromptView() override;

    void show(const std::string& text, const std::string& icon);
    // Without movements, time-out or text, ready for the next message.
    void reset();

    void tweenAlpha(double alpha, const Callback<>& onComplete = {});
    void tweenMove(double y);

private:
    Ref<Label> label_;
    Ref<Image> icon_;
    Ref<Tween> timeOut_;
    Ref<Tween> fade_;
    Ref<Tween> move_;
    Ref<Tap> tap_ = make<Tap>(*this);
};

} // namespace poker::popup
