#include "profile/window/FriendshipPopups.h"

#include "player/friends/FriendsService.h"
#include "player/user/UserFriendsModel.h"
#include "popup/IPromptManager.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/ProfilePage.h"

namespace poker::profile {

FriendshipQuestion::FriendshipQuestion(const char* descriptionStyle, const EventName<ControlEvent>& yes) {
    constexpr assets::Size HEIGHT{48, 40}; // for three lines over the answers
    setSize(SHP(Size{100, 60}), SHP(HEIGHT));
    avatar_ = add(make<ExtendedAvatar>(), {.left = 0, .middle = 0, .width = FACE_WIDTH});
    const auto answers = add(Row{.gap = MEDIUM_INDENT, .horizontal = HorizontalAlign::CENTER},
                             {.left = MEDIUM_INDENT, .after = avatar_, .right = 0, .bottom = 0});
    description_ =
        add(make<Label>("", descriptionStyle),
            {.left = MEDIUM_INDENT, .after = avatar_, .right = 0, .top = 0, .bottom = GAP, .above = answers});
    description_->setWordWrap(true);
    const auto answer = [&](const char* label, const char* style) {
        auto button = answers->add(make<Button>(phrase(label), style));
        button->setMinWidth(EXTRA_INDENT);
        return button;
    };
    answer("popups.toggleSwitch.on", "theme_style_name_button_action_green")
        ->listen(ControlEvent::TRIGGERED, this, [this, &yes] { raise(yes); });
    answer("popups.toggleSwitch.off", "theme_style_name_button_action_red")
        ->listen(ControlEvent::TRIGGERED, this, [this] { raise(popup::HeaderEvent::CLOSE); });
}

void FriendshipQuestion::setUserAvatar(const Ref<player::UserBaseModel>& user) {
    avatar_->setData(user);
}

PopupAddFriendView::PopupAddFriendView()
    : FriendshipQuestion("style_label_myriad_pro_semi_bold_small_centered", YES_BUTTON_TRIGGERED) {
    description_->setText(phrase("popups.editFriendsList.addFriend.description"));
}

PopupRemoveFriendView::PopupRemoveFriendView()
    : FriendshipQuestion("style_label_myriad_pro_semi_bold_small_centered_safe_font_styles",
                         YES_BUTTON_TRIGGERED) {
    description_->setText(phrase("popups.editFriendsList.removeFriend.description"));
}

void PopupRemoveFriendView::setFriendNickName(const Text& nickName) {
    description_->setText(phrase("popups.editFriendsList.removeFriend.removePromo", nickName));
}

void PopupAddFriendViewMediator::initialize() {
    view->setTitle(phrase("popups.editFriendsList.addFriend.caption"));
    view->setUserAvatar(view->data);
    view->listen(PopupAddFriendView::YES_BUTTON_TRIGGERED, this, [this] {
        onClose();
        friends->askForFriendship(view->data->globalUserId());
    });
}

void PopupRemoveFriendViewMediator::initialize() {
    view->setTitle(phrase("popups.editFriendsList.removeFriend.caption"));
    view->setUserAvatar(view->data->userModel());
    view->setFriendNickName(view->data->nickName());
    view->listen(PopupRemoveFriendView::YES_BUTTON_TRIGGERED, this, [this] {
        onClose();
        if (view->data->isSocial) {
            prompts->showPrompt(phrase("Errors.cancelFriendship"), popup::PromptIcon::INFO);
        } else {
            friends->cancelFriendship(view->data->globalUserId());
        }
    });
}

} // namespace poker::profile
