#include "kit/ToolTips.h"

#include "kit/PopUpLayer.h"

namespace poker {

namespace {
constexpr double REST_MILLISECONDS = 500;
constexpr double BELOW_MOUSE = 14;

Control* controlWithTip(DisplayObject* object) {
    for (; object; object = object->parent()) {
        auto* control = dynamic_cast<Control*>(object);
        if (control && !control->toolTip().empty()) return control;
    }
    return nullptr;
}
} // namespace

ToolTips::ToolTips(GpuStage& stage) : stage_(stage) {
    stage.listen(TouchEvent::TOUCH, this, &ToolTips::onTouch);
    stage.listen(REFRESH, this, &ToolTips::onRefresh);
    stage.listen(PopUpLayer::COVER, this, &ToolTips::hide);
}

void ToolTips::onTouch(TouchEvent& event) {
    Control* control = event.phase == TouchPhase::HOVER ? controlWithTip(event.target()) : nullptr;
    mouse_ = event.onStage;
    if (control && control == control_.get()) return;
    hide();
    control_ = Weak<Control>(control);
    if (control) waiting_ = Loop::current().after(REST_MILLISECONDS, bind(this, &ToolTips::show));
}

void ToolTips::onRefresh(DisplayEvent& event) {
    if (!control_ || event.target() != control_.get()) return;
    hide();
    if (!control_->toolTip().empty()) show();
}

void ToolTips::hide() {
    if (waiting_) waiting_->remove();
    waiting_ = nullptr;
    if (leaving_) leaving_->remove();
    leaving_ = nullptr;
    if (label_) label_->removeFromParent();
    label_ = nullptr;
}

void ToolTips::show() {
    Control* control = control_.get();
    if (!control || !control->stage()) return;
    leaving_ = control->listen(DisplayEvent::REMOVED_FROM_STAGE, this, &ToolTips::hide);
    label_ = labelFactory();
    label_->setText(control->toolTip());
    label_->setTouchable(false);
    PopUpLayer::of(stage_).add(label_);
    label_->validate();
    label_->moveTo(
        std::clamp(mouse_.x, 0.0, std::max(0.0, stage_.stageWidth() - label_->width())),
        std::clamp(mouse_.y + BELOW_MOUSE, 0.0, std::max(0.0, stage_.stageHeight() - label_->height())));
}

} // namespace poker
