#pragma once

#include "foundation/text/StringUtil.h"
#include "kit/TextRenderer.h"

namespace poker::controls {

// A text with a line under it; none under a blank text.
class UnderlinedTextRenderer : public Styled<UnderlinedTextRenderer, TextRenderer> {
public:
    void setLineDisplayObject(Ref<DisplayObject> line) {
        const Ref<DisplayObject> old = *line_;
        if (setStyle(line_, std::move(line)) && old) old->removeFromParent();
    }
    // The line's own height unless it is set.
    void setLineHeight(double height) { setStyle(lineHeight_, height); }

protected:
    void draw() override {
        TextRenderer::draw();
        if (!*line_) return;
        if (!foundation::StringUtil::isTextValid(text())) return (*line_)->removeFromParent();
        addChild(*line_);
        if (!std::isnan(*lineHeight_)) (*line_)->setHeight(*lineHeight_);
        (*line_)->setWidth(width());
        (*line_)->moveTo(0, height());
    }

private:
    Style<Ref<DisplayObject>> line_;
    Style<double> lineHeight_{NAN};
};

} // namespace poker::controls
