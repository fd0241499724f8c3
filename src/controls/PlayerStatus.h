#pragma once

#include "kit/TextRenderer.h"

namespace poker::controls {

// A short coloured word, and a line from it to the right edge.
class PlayerStatus : public Styled<PlayerStatus, Control> {
public:
    void setText(const std::string& text);
    void setColor(std::uint32_t color);
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    void setGap(double gap) { setStyle(gap_, gap); }
    void setPadding(double padding) { setStyle(padding_, padding); }
    void setLine(Ref<DisplayObject> line) { setStyle(line_, std::move(line)); }
    void setLineHeight(double height) { setStyle(lineHeight_, height); }

protected:
    void draw() override;

private:
    std::string text_;
    std::uint32_t color_ = 0xFFFFFF;
    Style<TextFormat> fontStyles_;
    Style<double> gap_{0};
    Style<double> padding_{0};
    Style<Ref<DisplayObject>> line_;
    Style<double> lineHeight_{1};
    Ref<TextRenderer> renderer_;
};

} // namespace poker::controls
