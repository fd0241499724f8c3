#include "controls/PlayerStatus.h"

#include "display/Image.h"

namespace poker::controls {

void PlayerStatus::setText(const std::string& text) {
    setProperty(text_, text);
}
void PlayerStatus::setColor(std::uint32_t color) {
    setProperty(color_, color, STYLES);
}

void PlayerStatus::draw() {
    if (!renderer_) {
        renderer_ = TextRenderer::defaultFactory()();
        renderer_->setTouchable(false);
        addChild(renderer_);
    }
    TextFormat format = *fontStyles_;
    format.color = color_;
    renderer_->setFontStyles(format);
    renderer_->setText(text_);
    renderer_->moveTo(*padding_, *padding_);
    renderer_->validate();
    saveMeasurements(renderer_->width() + 2 * *padding_, renderer_->height() + 2 * *padding_);
    if (!*line_) return;
    addChild(*line_);
    if (auto* quad = dynamic_cast<Quad*>(line_->get())) quad->setColor(color_);
    const double start = *padding_ + renderer_->width() + *gap_;
    (*line_)->setHeight(*lineHeight_);
    (*line_)->setWidth(std::max(0.0, width() - *padding_ - start));
    (*line_)->moveTo(start, *padding_ + 0.6 * renderer_->height());
}

} // namespace poker::controls
