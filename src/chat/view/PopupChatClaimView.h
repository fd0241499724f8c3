#pragma once

#include "chat/ChatMessageModel.h"
#include "controls/View.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker {
class PickerList;
class ScrollContainer;
} // namespace poker
namespace poker::popup {
class IPromptManager;
}

namespace poker::chat {

class ChatBlackListService;
class GameChatService;

// What is wrong with a message.
class PopupChatClaimView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_CLAIM_TRIGGERED{"on_button_claim_triggered"};

    Ref<ChatMessageModel> data;

    PopupChatClaimView();

    void setNickname(const std::string& nick) { nick_->setText(nick); }
    void setMessage(const std::string& message) { message_->setText(message); }
    void setClaimList(const std::vector<Text>& reasons);
    // -1: none.
    int selectedClaimIndex() const;

protected:
    void onStop() override;
    void layoutContent() override;

private:
    Ref<Label> nick_;
    Ref<LayoutGroup> box_; // round the message
    Ref<ScrollContainer> lines_;
    Ref<Label> message_;
    Ref<PickerList> reasons_;
};

class PopupChatClaimViewMediator final : public popup::PopupMediator<PopupChatClaimView> {
public:
    void initialize() override;

private:
    void claim();

    Inject<ChatBlackListService> blackList;
    Inject<GameChatService> chat;
    Inject<popup::IPromptManager> prompts;
    std::vector<Text> reasons_; // in the player's language
};

} // namespace poker::chat
