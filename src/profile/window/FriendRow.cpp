#include "profile/window/FriendRow.h"

#include "controls/PlayerStatus.h"
#include "foundation/platform/SystemUtil.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/records/UserContracts.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/FriendsView.h"
#include "profile/window/ProfilePage.h"
#include "social/WallPostEvent.h"
#include "table/TableKinds.h"

namespace poker::profile {

using foundation::SystemUtil;
using player::UserFriendModel;
using social::WallPostEvent;

void FriendViewListItemRenderer::initialize() {
    setBackgroundSkin(tiles());
    avatar_ = add(make<ExtendedAvatar>(), {.left = GAP, .middle = 0, .width = FACE_WIDTH});
    avatar_->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        event.stopPropagation();
        raise(AVATAR_TRIGGERED);
    });
    status_ = add(make<controls::PlayerStatus>(),
                  {.left = DEFAULT_INDENT, .after = avatar_, .right = DEFAULT_INDENT, .top = GAP});
    const std::vector<PlayerButton> buttons{
        {SEND_PRIVATE_MESSAGE, "style_button_user_message", "toolTip.writeMessage"},
        {SEND_GIFT, "style_button_user_gift", "toolTip.sendGift"},
        {ON_CANCEL_FRIENDSHIP, "style_button_user_friend_remove", "toolTip.cancelFriendship"},
        {JOIN_TO_FRIEND, "style_button_user_goto_table", "toolTip.gotoTable"},
    };
    buttons_ = add(make<PlayerButtons>(*this, buttons),
                   {.left = DEFAULT_INDENT, .after = avatar_, .bottom = DEFAULT_INDENT});
}

void FriendViewListItemRenderer::addButtonInviteFriend() {
    if (std::exchange(hasInvitation_, true)) return;
    buttons_->append({INVITE_FRIEND, "theme_style_name_button_profile_view_invite", "toolTip.callFriend"});
}

void FriendViewListItemRenderer::setInviteFriendButtonToolTip(const char* phraseKey) {
    buttons_->change(INVITE_FRIEND, &ButtonItem::toolTip, phrase(phraseKey));
}

void FriendViewListItemRenderer::setEnabledJoinToButton(bool isEnabled) {
    setButtonEnabled(JOIN_TO_FRIEND, isEnabled);
    if (!isEnabled) buttons_->change(JOIN_TO_FRIEND, &ButtonItem::toolTip, phrase("toolTip.gotoTable"));
}

void FriendViewListItemRenderer::setAvatarModel(const Ref<player::UserBaseModel>& user) {
    avatar_->setData(user);
}

void FriendViewListItemRenderer::setNotFriendStatus() {
    setStatus(phrase("popups.userProfilePopup.friends.notFriend"), StatusColor::OTHER);
}
void FriendViewListItemRenderer::setOnlineStatus() {
    setStatus(phrase("popups.userProfilePopup.friends.online"), StatusColor::ONLINE);
}
void FriendViewListItemRenderer::setOfflineStatus() {
    setStatus(phrase("popups.userProfilePopup.friends.offline"), StatusColor::OFFLINE);
}
void FriendViewListItemRenderer::setRegularBoardInfo(const Text& tableName, double minBlind) {
    setBoardInfo(tableText(tableName, minBlind));
}
void FriendViewListItemRenderer::setTourneyBoardInfo(const Text& tableName, double minDeposit) {
    setBoardInfo(tourneyText(tableName, minDeposit));
}
void FriendViewListItemRenderer::setBoardInfo(const std::string& text) {
    setStatus(text, StatusColor::OTHER);
    buttons_->change(JOIN_TO_FRIEND, &ButtonItem::toolTip, text);
}
void FriendViewListItemRenderer::setStatus(const std::string& text, std::uint32_t color) {
    status_->setText(text);
    status_->setColor(color);
}

void FriendViewListItemRenderer::clear() {
    constexpr std::uint32_t WHITE = 0xFFFFFF;
    setStatus("", WHITE);
    avatar_->clearAll();
}

void FriendViewListItemRendererDataProvider::setRenderer(ListItemRenderer& row) {
    BaseItemRendererDataProvider::setRenderer(row);
    row_ = &dynamic_cast<FriendViewListItemRenderer&>(row);
    using Row = FriendViewListItemRenderer;
    row_->listen(Row::AVATAR_TRIGGERED, this,
                 [this] { profiles->open({.user = friend_->userModel()}, true); });
    row_->listen(Row::SEND_PRIVATE_MESSAGE, this, [this] { actions->write(friend_->userModel()); });
    row_->listen(Row::SEND_GIFT, this, [this] { actions->give(friend_->userModel()); });
    row_->listen(Row::ON_CANCEL_FRIENDSHIP, this, [this] { actions->endFriendship(friend_); });
    row_->listen(Row::JOIN_TO_FRIEND, this, [this] {
        actions->goToTable(friend_, {.user = me.ref(), .openPage = FriendsView::CAPTION});
    });
    row_->listen(Row::INVITE_FRIEND, this, [this] { bus->raise(WallPostEvent::INVITE_FRIEND, friend_); });
}

void FriendViewListItemRendererDataProvider::commitData(const Any& data) {
    const auto shown = data.get<Ref<UserFriendModel>>();
    if (SystemUtil::isDesktopOS()) row_->addButtonInviteFriend();
    if (friend_ && friend_->globalUserId() == shown->globalUserId()) return;
    clear();
    friend_ = shown;
    friendship_.listen(friend_->onlineChangeSignal(), [this] {
        showInvitation();
        showStatus();
    });
    friendship_.listen(friend_->tableChangeSignal, [this] { showStatus(); });
    friendship_.listen(friend_->confirmed.changed, [this] { showStatus(); });
    using Row = FriendViewListItemRenderer;
    row_->setButtonEnabled(Row::SEND_PRIVATE_MESSAGE, actions->canWrite());
    row_->setButtonEnabled(Row::SEND_GIFT, actions->canGive());
    row_->setButtonEnabled(Row::ON_CANCEL_FRIENDSHIP, !friend_->isSocial);
    showInvitation();
    showStatus();
    friend_->userModel()->getAvatarModel().then(
        friendship_.bind([this] { row_->setAvatarModel(friend_->userModel()); }));
}

void FriendViewListItemRendererDataProvider::clear() {
    if (!friend_) return; // the row is blank, or not even built
    friendship_.renew();
    friend_ = nullptr;
    row_->clear();
}

void FriendViewListItemRendererDataProvider::showInvitation() {
    if (!SystemUtil::isDesktopOS()) return;
    const bool isAway = !friend_->isOnline();
    row_->setButtonEnabled(FriendViewListItemRenderer::INVITE_FRIEND,
                           friend_->isSocial && isAway && bus->hasListener(WallPostEvent::INVITE_FRIEND));
    row_->setInviteFriendButtonToolTip(!friend_->isSocial ? "toolTip.socialFriendRequired"
                                       : isAway           ? "toolTip.callFriend"
                                                          : "toolTip.friendAlreadyInTheGame");
}

void FriendViewListItemRendererDataProvider::showStatus() {
    const bool isSitting = friend_->confirmed && friend_->isSittingOnTable();
    if (isSitting) {
        const player::UserTableModel& table = *friend_->table();
        if (table.gameType == table::GameType::SIT_N_GO) {
            row_->setTourneyBoardInfo(table.tableName, table.minDeposit);
        } else {
            row_->setRegularBoardInfo(table.tableName, table.minBlind);
        }
    } else if (!friend_->confirmed) {
        row_->setNotFriendStatus();
    } else if (friend_->isOnline()) {
        row_->setOnlineStatus();
    } else {
        row_->setOfflineStatus();
    }
    row_->setEnabledJoinToButton(isSitting);
}

} // namespace poker::profile
