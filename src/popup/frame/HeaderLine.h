#pragma once

#include "kit/TextRenderer.h"

namespace poker::popup {

// A thin rule with a caption in its middle, all in one colour.
class HeaderLine final : public Styled<HeaderLine, Control> {
public:
    void setText(Words text);
    void setColor(std::uint32_t color);

    void setLeftLine(Ref<DisplayObject> line) { setStyle(left_, std::move(line), SKIN); }
    void setRightLine(Ref<DisplayObject> line) { setStyle(right_, std::move(line), SKIN); }
    // What the caption lies on.
    void setGround(Ref<DisplayObject> ground) { setStyle(ground_, std::move(ground), SKIN); }
    void setLineHeight(double height) { setStyle(lineHeight_, height); }
    void setGap(double gap) { setStyle(gap_, gap); }
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    void setLabelFactory(TextRenderer::Factory factory) {
        setStyle(labelFactory_, std::move(factory), TEXT_RENDERER);
    }

protected:
    void draw() override;

private:
    void place(const Ref<DisplayObject>& line, double from, double to);

    Words text_;
    std::uint32_t color_ = 0xFFFFFF;
    Style<Ref<DisplayObject>> left_;
    Style<Ref<DisplayObject>> right_;
    Style<Ref<DisplayObject>> ground_;
    Style<double> lineHeight_{1};
    Style<double> gap_{0};
    Style<TextFormat> fontStyles_;
    Style<TextRenderer::Factory> labelFactory_;
    Ref<TextRenderer> caption_;
};

} // namespace poker::popup
