#pragma once

#include "controls/View.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker::player {
class FriendsService;
class UserBaseModel;
class UserFriendModel;
} // namespace poker::player
namespace poker::popup {
class IPromptManager;
}

namespace poker::profile {

class ExtendedAvatar;

// Yes or no to a friendship, beside the other one's face.
class FriendshipQuestion : public popup::BasePopupView {
public:
    void setUserAvatar(const Ref<player::UserBaseModel>& user);

protected:
    FriendshipQuestion(const char* descriptionStyle, const EventName<ControlEvent>& yes);
    Ref<Label> description_;

private:
    Ref<ExtendedAvatar> avatar_;
};

class PopupAddFriendView final : public FriendshipQuestion {
public:
    static constexpr EventName<ControlEvent> YES_BUTTON_TRIGGERED{"add_button_triggered"};
    PopupAddFriendView();
    Ref<player::UserBaseModel> data;
};

class PopupRemoveFriendView final : public FriendshipQuestion {
public:
    static constexpr EventName<ControlEvent> YES_BUTTON_TRIGGERED{"yes_button_triggered"};
    PopupRemoveFriendView();
    Ref<player::UserFriendModel> data;

    void setFriendNickName(const Text& nickName);
};

// The next question is asked in a new window.
template <class View>
class FriendshipQuestionMediator : public popup::PopupMediator<View> {
protected:
    void onClose() override { this->popups->closePopup(*this->view, true); }
};

class PopupAddFriendViewMediator final : public FriendshipQuestionMediator<PopupAddFriendView> {
public:
    void initialize() override;

private:
    Inject<player::FriendsService> friends;
};

class PopupRemoveFriendViewMediator final : public FriendshipQuestionMediator<PopupRemoveFriendView> {
public:
    void initialize() override;

private:
    Inject<player::FriendsService> friends;
    Inject<popup::IPromptManager> prompts;
};

} // namespace poker::profile
