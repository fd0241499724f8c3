#include "application/view/StageCovers.h"

#include "assets/AssetUtil.h"
#include "assets/Sizes.h"
#include "display/GpuStage.h"

namespace poker::application {

TransitionView::TransitionView() {
    addChild(overlay_);
    addChild(spinner_);
}

void TransitionView::onAddedToStage() {
    Control::onAddedToStage();
    stage()->listen(DisplayEvent::RESIZE, this, [this] { invalidate(SIZE); });
}

void TransitionView::appear() {
    Animator::current().cancelTweensOf(*overlay_);
    Animator::current().tween(*overlay_, ANIMATION_SPEED).fromTo(property::ALPHA, 0, ALPHA_LIMIT);
    spinner_->show();
}

void TransitionView::disappear(const Callback<>& onDisappear) {
    Animator::current().cancelTweensOf(*overlay_);
    Animator::current()
        .tween(*overlay_, ANIMATION_SPEED)
        .fromTo(property::ALPHA, ALPHA_LIMIT, 0)
        .onComplete(onDisappear);
    spinner_->hide();
}

void TransitionView::draw() {
    if (!stage()) return;
    saveMeasurements(stage()->stageWidth(), stage()->stageHeight());
    overlay_->setWidth(width());
    overlay_->setHeight(height());
    spinner_->setBarSize(height() / 20);
    spinner_->validate();
    spinner_->moveTo((width() - spinner_->width()) / 2, (height() - spinner_->height()) / 2);
}

namespace {
constexpr double BAND_HEIGHT = 50;
constexpr double GAP = 5;
} // namespace

ErrorView::ErrorView() : band_(make<Image>(assets::AssetUtil::getInstance()->getTexture("error_bg"))) {
    dimming_->setAlpha(0.8);
    spinner_->setBarSize(assets::LARGE_INDENT);
    for (const Ref<DisplayObject>& part : {Ref<DisplayObject>(dimming_), Ref<DisplayObject>(band_),
                                           Ref<DisplayObject>(spinner_), Ref<DisplayObject>(label_)})
        addChild(part);
}

void ErrorView::setLabelText(const std::string& text) {
    label_->setText(text);
    invalidate(DATA);
}

void ErrorView::showLoading(bool isShown) {
    isShown ? spinner_->show() : spinner_->hide();
    invalidate(DATA);
}

void ErrorView::draw() {
    if (!stage()) return;
    saveMeasurements(stage()->stageWidth(), stage()->stageHeight());
    dimming_->setWidth(width());
    dimming_->setHeight(height());
    band_->setWidth(width());
    band_->setHeight(BAND_HEIGHT);
    band_->setY((height() - BAND_HEIGHT) / 2);
    label_->validate();
    spinner_->validate();
    const double before = spinner_->isShowing() ? spinner_->width() + GAP : 0;
    const double left = (width() - before - label_->width()) / 2;
    spinner_->moveTo(left, (height() - spinner_->height()) / 2);
    label_->moveTo(left + before, (height() - label_->height()) / 2);
}

} // namespace poker::application
