#pragma once

#include "controls/GroupLabel.h"
#include "controls/View.h"

namespace poker::chat {

class ChatMessageModel;

// A chat message in its bubble: who wrote it, what, and when. The bubble is as wide as the longest of these;
// the player's own stand at the right edge of the component.
//
//     bubble_->show(*item(), users->isApplicationGlobalUserId(item()->sender().globalUserId));
class MessageComponent final : public Styled<MessageComponent, LayoutGroup> {
public:
    explicit MessageComponent(double padding);

    // Longer texts break.
    void setMaxMessageWidth(double width) { message_->setMaxWidth(width); }
    void setNickName(const std::string& nick) { nick_->setText(nick); }
    // All but the nick. Again when the message has changed: a moderator's text stands on red.
    void show(const ChatMessageModel& message, bool isOwn);
    void clear();

protected:
    void draw() override;
    bool isPlaced(const DisplayObject& child) const override;

private:
    double padding_;
    Ref<VerticalLayout> lines_ = make<VerticalLayout>();
    Ref<DisplayObject> ground_ = scale9("chat_message_bg");
    Ref<DisplayObject> deletedGround_ = make<Quad>(1, 1, 0xFF0000);
    Ref<Label> nick_;
    Ref<controls::GroupLabel> message_;
    Ref<Label> time_;
};

} // namespace poker::chat
