#pragma once

#include "controls/GroupLabel.h"
#include "controls/View.h"

namespace poker::chat {

// A message in short, and what can be done with it.
class ChatContentPopup final : public Styled<ChatContentPopup, LayoutGroup> {
public:
    // Its buttons raise these.
    static constexpr EventName<ControlEvent> COPY_MESSAGE_TRIGGERED{"copy_message_triggered"};
    static constexpr EventName<ControlEvent> SEND_MESSAGE_TRIGGERED{"send_message_triggered"};
    static constexpr EventName<ControlEvent> CLAIM_TRIGGERED{"claim_triggered"};
    static constexpr EventName<ControlEvent> ADD_TO_BLACK_LIST_TRIGGERED{"add_to_black_list_triggered"};

    ChatContentPopup(double width, double height);

    void setNickname(const Text& nick);
    void setMessage(const Text& message);
    void addButton(const EventName<ControlEvent>& type, bool isEnabled = true);

private:
    Ref<Label> nick_;
    Ref<controls::GroupLabel> message_;
    Ref<LayoutGroup> buttons_;
};

} // namespace poker::chat
