#pragma once

#include "kit/TextRenderer.h"

namespace poker {

// A text, with a background if need be.
class Label : public Styled<Label, Control> {
public:
    Label() = default;
    explicit Label(Words text, const std::string& style = "");

    const std::string& text() const { return text_; }
    void setText(Words text);
    const TextFormat& fontStyles() const { return *fontStyles_; }
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    void setDisabledFontStyles(const TextFormat& format) {
        setStyle(disabledFontStyles_, Maybe<TextFormat>(format));
    }
    void setWordWrap(bool isWrapped) { setStyle(isWrapped_, isWrapped); }
    void setTextRendererFactory(TextRenderer::Factory factory) {
        setStyle(factory_, std::move(factory), TEXT_RENDERER);
    }
    void setBackgroundSkin(Ref<DisplayObject> skin) { setStyle(backgroundSkin_, std::move(skin), SKIN); }
    void setPadding(double padding) { setPadding(padding, padding, padding, padding); }
    void setPadding(double top, double right, double bottom, double left);

    TextRenderer* textRenderer() const { return renderer_.get(); }

protected:
    void draw() override;

private:
    Words text_;
    Style<TextFormat> fontStyles_;
    Style<Maybe<TextFormat>> disabledFontStyles_;
    Style<bool> isWrapped_{false};
    Style<TextRenderer::Factory> factory_;
    Style<Ref<DisplayObject>> backgroundSkin_;
    Ref<DisplayObject> shownSkin_;
    Style<double> paddingTop_{0};
    Style<double> paddingRight_{0};
    Style<double> paddingBottom_{0};
    Style<double> paddingLeft_{0};
    Ref<TextRenderer> renderer_;
};

} // namespace poker
