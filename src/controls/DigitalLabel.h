#pragma once

#include "display/Glow.h"
#include "kit/Layout.h"
#include "kit/TextRenderer.h"

namespace poker::controls {

// A number as a seven-segment display shows it: unlit eights behind the lit digits.
class DigitalLabel : public Styled<DigitalLabel, Control> {
public:
    void setText(const std::string& text);
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    void setLabelBackGroundFontColor(std::uint32_t color) { setStyle(unlitColor_, color); }
    // Left or right.
    void setHorizontalAlign(HorizontalAlign align);

protected:
    void initialize() override;
    void draw() override;

private:
    std::string text_;
    Style<TextFormat> fontStyles_;
    Style<std::uint32_t> unlitColor_{0xFFFFFF};
    HorizontalAlign align_ = HorizontalAlign::LEFT;
    Ref<TextRenderer> unlit_;
    Ref<TextRenderer> lit_;
};

// Makes the text of a big button: wrapped, no wider than its words, and with a light round them if a colour
// is given.
class GameTypeViewTextRenderer final : public Styled<GameTypeViewTextRenderer, TextRenderer> {
public:
    explicit GameTypeViewTextRenderer(Maybe<std::uint32_t> light = {}) : light_(light) { setWordWrap(true); }

protected:
    void initialize() override {
        TextRenderer::initialize();
        if (!light_) return;
        const auto glow = make<Glow>(*light_, 20);
        glow->addChild(Ref<DisplayObject>(&field()));
        addChild(glow);
    }

private:
    Maybe<std::uint32_t> light_;
};

} // namespace poker::controls
