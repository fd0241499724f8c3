#include "popup/frame/HeaderLine.h"

#include "display/Image.h"
#include "foundation/text/StringUtil.h"

namespace poker::popup {

void HeaderLine::setText(Words text) {
    setProperty(text_, std::move(text));
}
void HeaderLine::setColor(std::uint32_t color) {
    setProperty(color_, color, STYLES);
}

void HeaderLine::draw() {
    const bool hasCaption = foundation::StringUtil::isTextValid(text_.text());
    if (hasCaption) {
        if (!caption_) {
            caption_ = *labelFactory_ ? (*labelFactory_)() : TextRenderer::defaultFactory()();
            caption_->setTouchable(false);
        }
        TextFormat format = *fontStyles_;
        format.color = color_;
        caption_->setFontStyles(format);
        caption_->setText(text_);
        addChild(caption_);
        caption_->validate();
    } else if (caption_) {
        caption_->removeFromParent();
    }
    // The caption straddles the rule.
    const double overhang = hasCaption ? std::max(0.0, (caption_->height() - *lineHeight_) / 2) : 0;
    saveMeasurements(0, *lineHeight_ + overhang);
    if (!hasCaption) {
        for (const Ref<DisplayObject>& part : {*right_, *ground_}) {
            if (part) part->removeFromParent();
        }
        return place(*left_, 0, width());
    }
    caption_->moveTo((width() - caption_->width()) / 2, -overhang);
    if (const Ref<DisplayObject>& ground = *ground_) {
        if (ground->parent() != this) addChildAt(ground, 0);
        ground->moveTo(caption_->x() - *gap_, caption_->y());
        ground->setWidth(caption_->width() + 2 * *gap_);
        ground->setHeight(caption_->height());
    }
    place(*left_, 0, caption_->x() - *gap_);
    place(*right_, caption_->x() + caption_->width() + *gap_, width());
}

void HeaderLine::place(const Ref<DisplayObject>& line, double from, double to) {
    if (!line) return;
    if (line->parent() != this) addChildAt(line, 0);
    if (auto* quad = dynamic_cast<Quad*>(line.get())) quad->setColor(color_);
    line->setHeight(*lineHeight_);
    line->setWidth(std::max(0.0, to - from));
    line->moveTo(from, 0);
}

} // namespace poker::popup
