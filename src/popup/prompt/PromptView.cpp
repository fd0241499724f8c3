#include "popup/prompt/PromptView.h"

#include "display/Image.h"
#include "foundation/view/ViewUtil.h"
#include "kit/Label.h"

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

PromptView::PromptView() : label_(make<Label>()) {
    label_->setStyleName("prompt-view-label");
    label_->setWordWrap(true);
    listen(
        ControlEvent::TRIGGERED, this, [this] { end(timeOut_); }, 1);
}
PromptView::~PromptView() {
    reset();
}

void PromptView::show(const std::string& text, const Ref<Texture>& icon) {
    label_->setText(text);
    if (icon_) icon_->removeFromParent();
    icon_ = make<Image>(icon);
    end(timeOut_);
    timeOut_ = Animator::current().delayedCall(SECONDS_SHOWN, bind(this, [this] { raise(CANCEL); }));
    invalidate(DATA);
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

void PromptView::draw() {
    saveMeasurements(0, 0);
    if (*background_) {
        addChildAt(*background_, 0);
        (*background_)->setWidth(width());
        (*background_)->setHeight(height());
    }
    double left = *padding_;
    if (icon_) {
        addChild(icon_);
        if (!std::isnan(*iconSize_))
            foundation::ViewUtil::scale(*icon_, *iconSize_, *iconSize_,
                                        foundation::ScaleMode::PROPORTIONAL_INSIDE);
        icon_->moveTo(left, (height() - icon_->height()) / 2);
        left += icon_->width() + *gap_;
    }
    addChild(label_);
    label_->setWidth(width() - left - 2 * *padding_); // clear of the round corners
    label_->validate();
    label_->moveTo(left, (height() - label_->height()) / 2);
}

} // namespace poker::popup
