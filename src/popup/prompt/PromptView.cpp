#include "popup/prompt/PromptView.h"

namespace poker::popup {

namespace {
constexpr double SECONDS_SHOWN = 5;
constexpr double SECONDS_FADING = 0.4;
constexpr double SECONDS_MOVING = 0.2;

void end(Ref<Tween>& tween) {
    if (tween) tween->cancel();
    tween = nullptr;
}
} // namespace

PromptView::PromptView() {
    setSize(8.4 * EXTRA_INDENT, EXTRA_INDENT);
    setBackgroundSkin(scale9("prompt_background"));
    setLayout(Row{.gap = 5, .padding = 5});
    label_ = add(make<Label>("", "prompt-view-label"), {.percentWidth = 100});
    label_->setWordWrap(true);
    listen(ControlEvent::TRIGGERED, this, [this] { end(timeOut_); }, 1);
}
PromptView::~PromptView() {
    reset();
}

void PromptView::show(const std::string& text, const std::string& icon) {
    label_->setText(text);
    if (icon_) icon_->removeFromParent();
    icon_ = picture(icon, 0.7 * explicitHeight());
    addChildAt(icon_, static_cast<std::size_t>(childIndex(*label_)));
    end(timeOut_);
    timeOut_ = Animator::current().delayedCall(SECONDS_SHOWN, bind(this, [this] { raise(CANCEL); }));
}

void PromptView::reset() {
    end(timeOut_);
    end(fade_);
    end(move_);
    label_->setText("");
}

void PromptView::tweenAlpha(double alpha, const Callback<>& onComplete) {
    end(fade_);
    fade_ = Ref<Tween>(&Animator::current().tween(*this, SECONDS_FADING).to(property::ALPHA, alpha));
    fade_->onComplete(onComplete);
}

void PromptView::tweenMove(double y) {
    end(move_);
    move_ = Ref<Tween>(&Animator::current().tween(*this, SECONDS_MOVING).to(property::Y, y));
}

} // namespace poker::popup
