#pragma once

#include "display/text/TextField.h"
#include "kit/Control.h"

namespace poker {

// Draws the text of a control. Subclasses add lines and the like.
class TextRenderer : public Styled<TextRenderer, Control> {
public:
    using Factory = std::function<Ref<TextRenderer>()>;
    // Makes the renderer of every control that has no factory of its own; the theme may replace it.
    static Factory& defaultFactory();

    const std::string& text() const { return text_; }
    void setText(std::string text);
    const TextFormat& fontStyles() const { return *fontStyles_; }
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    void setWordWrap(bool isWrapped) { setStyle(isWrapped_, isWrapped); }
    // Whether a text that doesn't fit ends in "…".
    void setTruncated(bool isTruncated) { setStyle(isTruncated_, isTruncated); }
    double baseline() const { return field_->baseline(); }

protected:
    void initialize() override;
    void draw() override;
    TextField& field() { return *field_; }

private:
    std::string text_;
    Style<TextFormat> fontStyles_;
    Style<bool> isWrapped_{false};
    Style<bool> isTruncated_{true};
    Ref<TextField> field_ = make<TextField>();
};

} // namespace poker
