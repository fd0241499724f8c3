#include "popup/frame/HeaderPanel.h"

#include <algorithm>

namespace poker::popup {

void HeaderPanel::draw() {
    LayoutGroup::draw();
    if (const Ref<DisplayObject>& gradient = *gradient_) {
        if (isInvalid(SKIN)) addChildAt(gradient, 0);
        gradient->setWidth(width());
        gradient->setHeight(height());
    }
    drawButtons();
    drawTitle();
}

void HeaderPanel::drawTitle() {
    if (!renderer_) {
        renderer_ = TextRenderer::defaultFactory()();
        renderer_->setTouchable(false);
        addChild(renderer_);
    }
    renderer_->setFontStyles(*fontStyles_);
    renderer_->setText(title_);
    // Between the buttons, in the middle.
    const bool hasButtons = isExitVisible_ || isHelpAvailable_;
    const double edge = hasButtons ? width() - exit_->x() : 0;
    renderer_->setWidth(std::max(0.0, width() - 2 * edge));
    renderer_->validate();
    renderer_->moveTo(edge, (height() - renderer_->height()) / 2);
}

void HeaderPanel::drawButtons() {
    const auto remake = [this](Ref<Button>& button, const ButtonFactory& factory,
                               const EventName<HeaderEvent>& event) {
        if (button) button->dispose();
        button = factory ? factory() : make<Button>();
        button->listen(ControlEvent::TRIGGERED, this, [this, &event] { raiseBubbling(event); });
        addChild(button);
    };
    if (isInvalid(FACTORY)) remake(exit_, *exitFactory_, HeaderEvent::CLOSE);
    if (isHelpAvailable_ && (!help_ || isInvalid(FACTORY)))
        remake(help_, *helpFactory_, HeaderEvent::HELP_TRIGGERED);
    exit_->validate();
    const double margin = (height() - exit_->height()) / 2;
    exit_->moveTo(width() - exit_->width() - margin, margin);
    exit_->setEnabled(isExitEnabled_);
    exit_->setVisible(isExitVisible_);
    if (!help_) return;
    help_->validate();
    const double indent = (height() - help_->height()) / 2;
    help_->moveTo(indent, indent);
    help_->setVisible(isHelpAvailable_);
}

} // namespace poker::popup
