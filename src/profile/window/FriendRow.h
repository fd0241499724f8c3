#pragma once

#include "profile/window/PlayerActions.h"

namespace poker::controls {
class PlayerStatus;
}
namespace poker::player {
class UserApplicationModel;
}

namespace poker::social {
class SocialService;
}

namespace poker::profile {

class ExtendedAvatar;

// A friend, where he is, and what can be done about him.
class FriendViewListItemRenderer final
    : public RowOf<FriendViewListItemRenderer, Ref<player::UserFriendModel>> {
public:
    static constexpr EventName<ControlEvent> AVATAR_TRIGGERED{"avatar_triggered"};
    static constexpr EventName<ControlEvent> SEND_PRIVATE_MESSAGE{"send_private_message"};
    static constexpr EventName<ControlEvent> SEND_GIFT{"send_gift"};
    static constexpr EventName<ControlEvent> ON_CANCEL_FRIENDSHIP{"on_cancel_friendship"};
    static constexpr EventName<ControlEvent> JOIN_TO_FRIEND{"join_to_friend"};
    static constexpr EventName<ControlEvent> INVITE_FRIEND{"invite_friend"};

    void setButtonEnabled(const EventType& button, bool isEnabled) {
        buttons_->change(button, &ButtonItem::isEnabled, isEnabled);
    }
    void addButtonInviteFriend();
    void setInviteFriendButtonToolTip(const char* phraseKey);
    void setEnabledJoinToButton(bool isEnabled);

    void setAvatarModel(const Ref<player::UserBaseModel>& user);
    void setNotFriendStatus();
    void setOnlineStatus();
    void setOfflineStatus();
    void setRegularBoardInfo(const Text& tableName, double minBlind);
    void setTourneyBoardInfo(const Text& tableName, double minDeposit);
    void clear();

private:
    void initialize() override;
    void setStatus(const std::string& text, std::uint32_t color);
    void setBoardInfo(const std::string& text);

    Ref<ExtendedAvatar> avatar_;
    Ref<controls::PlayerStatus> status_;
    Ref<PlayerButtons> buttons_;
    bool hasInvitation_ = false;
};

// What a row does for the friend whom it shows.
class FriendViewListItemRendererDataProvider final
    : public BaseItemRendererDataProvider<FriendViewListItemRenderer> {
    void initialize() override;
    bool isShown(const Item& other) const override;
    void show() override;
    void clear() override { row().clear(); }
    void showInvitation();
    void showStatus();

    Inject<EventDispatcher> bus;
    Inject<PlayerActions> actions;
    Inject<player::UserApplicationModel> me;
    Inject<social::SocialService> social;
    Inject<popup::Window<popup::ProfileOpening>> profiles;
};

} // namespace poker::profile
