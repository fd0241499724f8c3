#include "chat/view/PlayerRow.h"

#include "controls/View.h"
#include "player/user/TriedTexts.h"

namespace poker::chat {

namespace {
constexpr std::uint32_t CHOSEN = 0x606060;
}

PlayerRow::PlayerRow() {
    setMinHeight(LARGE_INDENT);
    light_ = add(make<Quad>(1, 1, CHOSEN), FILLING);
    nick_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_small_safe"),
                {.left = TINY_INDENT, .right = TINY_INDENT, .middle = 0});
    add(picture("separationLine_white"), {.left = 0, .right = 0, .bottom = 0, .height = 1});
}

void PlayerRow::setNickName(const Text& nick) {
    nick_->setText(std::string(player::TriedTexts::nickNameOr(nick)));
}

void PlayerRow::draw() {
    light_->setVisible(isSelected());
    ListItemRenderer::draw();
}

} // namespace poker::chat
