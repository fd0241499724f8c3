#pragma once

#include "kernel/Subject.h"
#include "mvc/Mediator.h"
#include "player/currencies/Currency.h"
#include "profile/window/PlayerActions.h"
#include "profile/window/ProfilePage.h"

namespace poker::controls {
class ExtendedProgressBar;
}
namespace poker::player {
class LevelAndStatusService;
class UserApplicationModel;
class UserOnlineStatusService;
} // namespace poker::player
namespace poker::popup {
class PopupManager;
}

namespace poker::profile {

class CurrencyContainer;
class ExtendedAvatar;
class StatisticsView;

// A player at a glance, and what can be done about him. The header tells where he is.
class ProfileView final : public ProfilePage {
public:
    static constexpr EventName<ControlEvent> BUTTON_SOCIAL{"button_social"};
    static constexpr EventName<ControlEvent> BUTTON_SHOW_GIFTS_SHOP{"button_show_gifts_shop"};
    static constexpr EventName<ControlEvent> BUTTON_MESSAGE{"button_message"};
    static constexpr EventName<ControlEvent> BUTTON_FRIEND_ADD_REMOVE{"button_friend_add"};
    static constexpr EventName<ControlEvent> BUTTON_FRIEND_TO_TABLE{"button_friend_to_table"};
    static constexpr EventName<ControlEvent> BUTTON_RESPECT{"button_respect"};

    ProfileView();

    // All other buttons are hidden.
    void initButtons(const std::vector<EventType>& allowed);
    void setButtonEnabled(const EventType& button, bool isEnabled) {
        buttons_->change(button, &ButtonItem::isEnabled, isEnabled);
    }
    // The button leads to the player's page in his network, or unlocks it if the network isn't known.
    void setSocialLinkButton(const Text& socialType);
    void setButtonFriendStateAdd();
    void setButtonFriendStateRemove();
    void setButtonFriendToTableShown(bool isShown);

    // The first two are every player's, the others join them once they are known.
    void setChipsAmount(double amount);
    void setCoinsAmount(double amount);
    void setAvailableRespects(double amount);
    void setMessagesAmount(double amount);

    void setOnlineStatus();
    void setOfflineStatus();
    void setNotFriendStatus();
    void setSitsBoardStatus(const Text& tableName, double minBlind);

    void setUserAvatar(const Ref<player::UserBaseModel>& user);
    void setLevelProgress(double progress, double required);
    StatisticsView& statistics() const { return *statistics_; }

private:
    void onRemovedFromStage() override;
    void setStatus(Words text, std::uint32_t color);
    void join(const Ref<CurrencyContainer>& amount, double value);

    Ref<ExtendedAvatar> avatar_;
    Ref<controls::ExtendedProgressBar> level_;
    Ref<PlayerButtons> buttons_;
    Ref<LayoutGroup> amounts_;
    Ref<CurrencyContainer> chips_;
    Ref<CurrencyContainer> coins_;
    Ref<CurrencyContainer> respects_;
    Ref<CurrencyContainer> messages_;
    Ref<StatisticsView> statistics_;
};

class ProfileViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void followMe();
    void followAnother();
    void onLoaded();
    void onFriendAdded(const Ref<player::UserFriendModel>& person);
    void onFriendDeleted(const Ref<player::UserFriendModel>& person);
    void follow(const Ref<player::UserFriendModel>& person);

    void showButtons();
    void showSocialButton();
    void showStatus();
    void showVip();
    void showReputation();
    void showLevel();
    void showGamesPlayed();
    void showBestCombo();
    void showAvailableRespects();
    void showBalance(const player::Currency& currency);

    void openSocial();
    void changeFriendship();

    bool isMe() const { return user_->isSignedIn(); }
    bool knowsSocial() const;

    Inject<ProfileView> view;
    Inject<ILogger> logger;
    Inject<PlayerActions> actions;
    Inject<player::LevelAndStatusService> levels;
    Inject<player::UserApplicationModel> me;
    Inject<player::UserOnlineStatusService> online;
    Inject<popup::PopupManager> popups;

    Ref<player::UserBaseModel> user_;
    Ref<player::UserFriendModel> friend_; // as whom the player knows him
    Subject friendship_{this};
};

} // namespace poker::profile
