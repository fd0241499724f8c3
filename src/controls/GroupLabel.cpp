#include "controls/GroupLabel.h"

#include "assets/AssetUtil.h"
#include "display/Image.h"
#include "foundation/text/StringUtil.h"
#include "foundation/view/ViewUtil.h"
#include "kit/Label.h"

namespace poker::controls {

using foundation::StringUtil;

namespace {

constexpr std::size_t LONGEST_PIECE = 15;

// Long texts break between pieces: at their last space, or in the middle of what has none.
void addWords(std::string_view text, std::vector<TextPiece>& pieces) {
    std::vector waiting{text};
    while (!waiting.empty()) {
        text = waiting.back();
        waiting.pop_back();
        // A unit takes up to three bytes; long texts need no counting.
        if (text.size() <= 3 * LONGEST_PIECE && StringUtil::length(text) <= LONGEST_PIECE) {
            pieces.push_back({.text = StringUtil::trim(text)});
            continue;
        }
        const std::size_t space = text.rfind(' ');
        const std::size_t cut = space != std::string_view::npos && space > 0
                                    ? space
                                    : StringUtil::start(text, LONGEST_PIECE).size();
        waiting.push_back(text.substr(cut));
        waiting.push_back(text.substr(0, cut));
    }
}

} // namespace

GroupLabel::GroupLabel(Ref<ISmiles> smiles) : smiles_(std::move(smiles)) {
    flow_->setGap(2);
    flow_->setVerticalAlign(VerticalAlign::BOTTOM);
    setLayout(flow_);
}

void GroupLabel::setAlign(HorizontalAlign align) {
    if (align != HorizontalAlign::LEFT && align != HorizontalAlign::RIGHT)
        throw ArgumentError(std::string("Invalid align type: ") + nameOf(align));
    flow_->setHorizontalAlign(align);
}

std::vector<TextPiece> GroupLabel::parse(std::string_view text, const ISmiles& smiles) {
    std::vector<TextPiece> pieces;
    while (!text.empty()) {
        const Maybe<ISmiles::Match> smile = smiles.find(text);
        const std::size_t words = smile ? smile->start : text.size();
        if (words > 0) addWords(text.substr(0, words), pieces);
        if (!smile) break;
        pieces.push_back({std::string(text.substr(smile->start, smile->length)), true, smile->texture});
        text.remove_prefix(smile->start + smile->length);
    }
    return pieces;
}

void GroupLabel::setText(const std::string& text) {
    if (text_ == text) return;
    text_ = text;
    while (numChildren() > 0)
        childAt(0)->dispose();
    pieces_ = parse(text_, *smiles_);
    for (const TextPiece& piece : pieces_) {
        if (!piece.isSmile) {
            auto label = make<Label>(piece.text);
            label->setStyleName(TEXT_STYLE);
            addChild(label);
        } else if (!piece.texture.empty()) {
            auto picture = make<Image>(assets::AssetUtil::getInstance()->getTexture(piece.texture));
            foundation::ViewUtil::scale(*picture, smileSize_, smileSize_,
                                        foundation::ScaleMode::PROPORTIONAL_INSIDE);
            addChild(picture);
        }
    }
    validate();
}

} // namespace poker::controls
