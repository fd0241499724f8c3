#include "popup/control/DigitalLabel.h"

#include "kernel/Error.h"

namespace poker::popup {

void DigitalLabel::setText(const std::string& text) {
    setProperty(text_, text);
}

void DigitalLabel::setHorizontalAlign(HorizontalAlign align) {
    if (align != HorizontalAlign::LEFT && align != HorizontalAlign::RIGHT)
        throw ArgumentError("Invalid align: " + std::to_string(static_cast<int>(align)));
    align_ = align;
    invalidate(LAYOUT);
}

void DigitalLabel::initialize() {
    for (Ref<TextRenderer>* renderer : {&unlit_, &lit_}) {
        *renderer = TextRenderer::defaultFactory()();
        addChild(*renderer);
    }
}

void DigitalLabel::draw() {
    TextFormat format = *fontStyles_;
    lit_->setFontStyles(format);
    lit_->setText(text_);
    lit_->validate();
    format.color = *unlitColor_;
    unlit_->setFontStyles(format);
    saveMeasurements(lit_->width(), lit_->height());

    // The longest run of eights that is narrower than the control: all digits are equally wide.
    unlit_->setText("8");
    unlit_->validate();
    const double one = unlit_->width();
    unlit_->setText("88");
    unlit_->validate();
    const double each = unlit_->width() - one;
    const double room = width() - one;
    unlit_->setText(
        each <= 0 || room <= 0 ? "" : std::string(static_cast<std::size_t>(std::ceil(room / each)), '8'));
    unlit_->validate();
    unlit_->moveTo((width() - unlit_->width()) / 2, (height() - unlit_->height()) / 2);
    const double slack = align_ == HorizontalAlign::RIGHT ? unlit_->width() - lit_->width() : 0;
    lit_->moveTo(unlit_->x() + slack, unlit_->y());
}

} // namespace poker::popup
