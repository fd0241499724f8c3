#include "chat/view/ChatContentPopup.h"

#include <algorithm>

#include "chat/view/SmilesDataModel.h"
#include "foundation/text/StringUtil.h"

namespace poker::chat {

namespace {

constexpr std::size_t NICK_LENGTH = 10;
constexpr std::size_t MESSAGE_LENGTH = 30;
constexpr double SMILE_SIZE = 15;
constexpr assets::Size TEXT_TOP{3, 2};

struct ActionButton {
    EventName<ControlEvent> type;
    const char* label;
    const char* style;
};
const ActionButton BUTTONS[] = {
    {ChatContentPopup::COPY_MESSAGE_TRIGGERED, "view.chat.chatContent.copyMessage",
     "theme_style_name_button_chat_callout_copy_message"},
    {ChatContentPopup::SEND_MESSAGE_TRIGGERED, "view.chat.chatContent.sendMessage",
     "theme_style_name_button_chat_callout_message"},
    {ChatContentPopup::CLAIM_TRIGGERED, "view.chat.chatContent.claim",
     "theme_style_name_button_chat_callout_claim"},
    {ChatContentPopup::ADD_TO_BLACK_LIST_TRIGGERED, "view.chat.chatContent.addToBlackList",
     "theme_style_name_button_chat_callout_add_to_blacklist"},
};

} // namespace

ChatContentPopup::ChatContentPopup(double width, double height) {
    setSolid(true);
    setSize(width, height);
    setBackgroundSkin(scale9("popupClaimBg"));
    nick_ = add(make<Label>("", controls::GroupLabel::TEXT_STYLE), {.left = 1, .top = TEXT_TOP});
    message_ = add(make<controls::GroupLabel>(SmilesDataModel::instance()),
                   {.left = 1, .after = nick_, .right = 1, .top = TEXT_TOP});
    message_->setSmileSize(SMILE_SIZE);
    const auto line =
        add(picture("separationLine_white"), {.left = 0, .right = 0, .top = 1, .below = message_});
    line->setHeight(1);
    buttons_ = add(Column{.gap = TINY_INDENT}, {.left = 1, .right = 1, .top = 1, .below = line});
}

void ChatContentPopup::setNickname(const Text& nick) {
    nick_->setText(foundation::truncate(nick, NICK_LENGTH) + ": ");
}

void ChatContentPopup::setMessage(const Text& message) {
    message_->setText(foundation::truncate(message, MESSAGE_LENGTH));
}

void ChatContentPopup::addButton(const EventName<ControlEvent>& type, bool isEnabled) {
    const auto& row = *std::ranges::find_if(
        BUTTONS, [&](const ActionButton& button) { return button.type.name == type.name; });
    const auto button = make<Button>(phrase(row.label), "theme_style_name_button_chat_callout_custom_style");
    button->addStyleName(row.style);
    button->setName(std::string(type.name));
    button->setEnabled(isEnabled);
    button->listen(ControlEvent::TRIGGERED, this, [this, type] { raise(type); });
    buttons_->add(button, {.percentWidth = 100});
}

} // namespace poker::chat
