#include "kit/Label.h"

#include "kit/ReplaceChild.h"

namespace poker {

Label::Label(Words text, const std::string& style) {
    setText(std::move(text));
    setStyleName(style);
}

void Label::setText(Words text) {
    setProperty(text_, std::move(text));
}

void Label::setPadding(double top, double right, double bottom, double left) {
    setStyle(paddingTop_, top);
    setStyle(paddingRight_, right);
    setStyle(paddingBottom_, bottom);
    setStyle(paddingLeft_, left);
}

void Label::draw() {
    if (!renderer_ || isInvalid(TEXT_RENDERER)) {
        if (renderer_) renderer_->dispose();
        renderer_ = *factory_ ? (*factory_)() : TextRenderer::defaultFactory()();
        addChild(renderer_);
    }
    replaceChild(*this, shownSkin_, *backgroundSkin_, 0);
    const double across = *paddingLeft_ + *paddingRight_;
    renderer_->setText(text_);
    renderer_->setFontStyles(!isEnabled() && *disabledFontStyles_ ? **disabledFontStyles_ : *fontStyles_);
    renderer_->setWordWrap(*isWrapped_);
    renderer_->setMaxWidth(needsWidth() ? maxWidth() - across : INFINITY);
    renderer_->setWidth(explicitWidth() - across); // NaN: as wide as the text
    renderer_->validate();
    saveMeasurements(renderer_->width() + across, renderer_->height() + *paddingTop_ + *paddingBottom_);
    renderer_->moveTo(*paddingLeft_, *paddingTop_);
    if (needsWidth()) renderer_->setWidth(width() - across); // a minimum width leaves room to align in
    renderer_->validate();
    if (shownSkin_) {
        shownSkin_->setWidth(width());
        shownSkin_->setHeight(height());
    }
}

} // namespace poker
