#pragma once

#include "display/Touch.h"
#include "kernel/Loop.h"
#include "kernel/Subject.h"
#include "kit/ButtonState.h"
#include "kit/TextRenderer.h"
#include "runtime/InputEvents.h"

namespace poker {

// One line that the player writes in. Raises "change" with every letter, "enter" on the enter key, and
// "focusOut".
class TextInput : public Styled<TextInput, Control> {
public:
    TextInput();
    ~TextInput() override;

    const std::string& text() const noexcept { return text_; }
    void setText(std::string text);
    // Shown while there is no text.
    void setPrompt(Words prompt);
    // In UTF-16 units; 0: no limit.
    void setMaxChars(int count) noexcept { maxChars_ = count; }
    // Letters that are not accepted are dropped.
    void setAccepts(std::function<bool(char32_t)> accepts) { accepts_ = std::move(accepts); }
    // The enter key takes the focus away, and with it the keyboard of a phone.
    void setLeftByEnter(bool isLeft) noexcept { isLeftByEnter_ = isLeft; }

    void setEnabled(bool isEnabled) override;
    bool hasFocus() const noexcept { return hasFocus_; }
    // Takes it from the input that has it.
    void setFocus();
    void clearFocus();
    void selectRange(std::size_t start, std::size_t end); // bytes of the text

    void setFontStyles(const TextFormat& format) { setStyle(font_, format); }
    void setDisabledFontStyles(const TextFormat& format) {
        setStyle(disabledFont_, Maybe<TextFormat>(format));
    }
    void setPromptFontStyles(const TextFormat& format) { setStyle(promptFont_, Maybe<TextFormat>(format)); }
    void setBackgroundSkin(Ref<DisplayObject> skin) { setStyle(skin_, std::move(skin), SKIN); }
    void setIcon(Ref<DisplayObject> icon) { setStyle(icon_, std::move(icon), SKIN); }
    void setGap(double gap) { setStyle(gap_, gap); }
    void setPadding(double padding) { setPadding(padding, padding, padding, padding); }
    void setPadding(double top, double right, double bottom, double left);

protected:
    void initialize() override;
    void draw() override;
    void onRemovedFromStage() override { clearFocus(); }

private:
    void onTouch(TouchEvent& event);
    void onKey(KeyEvent& event);
    void onText(TextEvent& event) { insert(event.text); }
    void onStageTouch(TouchEvent& event);
    void insert(const std::string& text);
    void erase(std::size_t start, std::size_t end);
    void moveCaret(std::size_t place, bool isSelecting);
    std::size_t before(std::size_t place) const;
    std::size_t after(std::size_t place) const;
    void changeText(std::string text, std::size_t caret);

    std::string text_;
    Words prompt_;
    int maxChars_ = 0;
    std::function<bool(char32_t)> accepts_;
    bool isLeftByEnter_ = false;
    bool hasFocus_ = false;
    std::size_t caret_ = 0;
    std::size_t anchor_ = 0; // the other end of the selection
    double scroll_ = 0;

    Style<TextFormat> font_;
    Style<Maybe<TextFormat>> disabledFont_;
    Style<Maybe<TextFormat>> promptFont_;
    Style<Ref<DisplayObject>> skin_;
    Style<Ref<DisplayObject>> icon_;
    Style<double> gap_{0};
    Style<double> paddingTop_{0};
    Style<double> paddingRight_{0};
    Style<double> paddingBottom_{0};
    Style<double> paddingLeft_{0};
    Ref<DisplayContainer> line_ = make<DisplayContainer>();
    Ref<TextField> field_ = make<TextField>();
    Ref<DisplayObject> caretMark_;
    Ref<DisplayObject> selectionMark_;
    Ref<Timer> blinking_;
    Subject focus_{this};
};

} // namespace poker
