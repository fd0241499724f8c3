#pragma once

#include "kit/LayoutGroup.h"

namespace poker::controls {

// The pictures that stand for codes in a text.
class ISmiles {
public:
    virtual ~ISmiles() = default;
    struct Match {
        std::size_t start;
        std::size_t length;
        std::string texture; // none for a smile that shows nothing
    };
    // The first code in the text.
    virtual Maybe<Match> find(std::string_view text) const = 0;
};

// A piece of a chat text: words, or a smile with its picture.
struct TextPiece {
    std::string text;
    bool isSmile = false;
    std::string texture;
};

// A chat text that flows in rows, with its smile codes as pictures.
class GroupLabel : public Styled<GroupLabel, LayoutGroup> {
public:
    static constexpr const char* TEXT_STYLE = "style_label_myriad_pro_semi_bold_small_safe";

    explicit GroupLabel(Ref<ISmiles> smiles);

    const std::string& text() const noexcept { return text_; }
    // Measured at once.
    void setText(const std::string& text);
    const std::vector<TextPiece>& textParse() const noexcept { return pieces_; }
    // The box of a smile's picture; counts for the next text.
    void setSmileSize(double size) noexcept { smileSize_ = size; }
    void setAlign(HorizontalAlign align);

    static std::vector<TextPiece> parse(std::string_view text, const ISmiles& smiles);

private:
    Ref<ISmiles> smiles_;
    Ref<FlowLayout> flow_ = make<FlowLayout>();
    std::string text_;
    std::vector<TextPiece> pieces_;
    double smileSize_ = 10;
};

} // namespace poker::controls
