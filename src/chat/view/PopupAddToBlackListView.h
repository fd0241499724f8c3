#pragma once

#include "chat/ChatMessageModel.h"
#include "controls/View.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker::player {
class UserService;
}

namespace poker::chat {

class ChatBlackListService;

// Asks before the writer of a message goes on the black list.
class PopupAddToBlackListView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_OK_TRIGGERED{"on_button_ok_triggered"};

    Ref<ChatMessageModel> data;

    PopupAddToBlackListView();
    void setNickname(const Text& nick) {
        question_->setText(phrase("popups.addToBlackList.mainLabel", nick));
    }

private:
    Ref<Label> question_;
};

class PopupAddToBlackListViewMediator final : public popup::PopupMediator<PopupAddToBlackListView> {
public:
    void initialize() override;

private:
    Inject<ChatBlackListService> blackList;
    Inject<player::UserService> users;
};

} // namespace poker::chat
