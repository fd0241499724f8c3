#include "kit/TextRenderer.h"

namespace poker {

TextRenderer::Factory& TextRenderer::defaultFactory() {
    static Factory factory = [] { return make<TextRenderer>(); };
    return factory;
}

void TextRenderer::setText(std::string text) {
    setProperty(text_, std::move(text));
}

void TextRenderer::initialize() {
    setTouchable(false);
    addChild(field_);
}

void TextRenderer::draw() {
    field_->setFormat(*fontStyles_);
    field_->setText(text_);
    field_->setWordWrap(*isWrapped_);
    field_->setTruncated(*isTruncated_);
    field_->setMaxWidth(needsWidth() ? maxWidth() : explicitWidth());
    field_->setBoxWidth(NAN);
    saveMeasurements(std::ceil(field_->textWidth()), field_->textHeight());
    field_->setBoxWidth(width());
}

} // namespace poker
