#include "profile/window/FriendRow.h"

#include "controls/PlayerStatus.h"
#include "foundation/platform/SystemUtil.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/records/UserContracts.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/FriendsView.h"
#include "profile/window/ProfilePage.h"
#include "social/SocialService.h"
#include "social/WallPostEvent.h"
#include "table/TableKinds.h"

namespace poker::profile {

using foundation::SystemUtil;
using player::UserFriendModel;
using social::WallPostEvent;

void FriendViewListItemRenderer::initialize() {
    const Ref<Image> ground = tiles();
    ground->setColor(0x606060); // who is offline is told in red
    setBackgroundSkin(ground);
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

void FriendViewListItemRendererDataProvider::initialize() {
    using Row = FriendViewListItemRenderer;
    row().listen(Row::AVATAR_TRIGGERED, this,
                 [this] { profiles->open({.user = item()->userModel()}, true); });
    row().listen(Row::SEND_PRIVATE_MESSAGE, this, [this] { actions->write(item()->userModel()); });
    row().listen(Row::SEND_GIFT, this, [this] { actions->give(item()->userModel()); });
    row().listen(Row::ON_CANCEL_FRIENDSHIP, this, [this] { actions->endFriendship(item()); });
    row().listen(Row::JOIN_TO_FRIEND, this, [this] {
        actions->goToTable(item(), {.user = me.ref(), .openPage = FriendsView::CAPTION});
    });
    row().listen(Row::INVITE_FRIEND, this, [this] { bus->raise(WallPostEvent::INVITE_FRIEND, item()); });
}

bool FriendViewListItemRendererDataProvider::isShown(const Item& other) const {
    return item()->globalUserId() == other->globalUserId();
}

void FriendViewListItemRendererDataProvider::show() {
    if (SystemUtil::isDesktopOS()) row().addButtonInviteFriend();
    shown_.listen(item()->onlineChangeSignal(), [this] {
        showInvitation();
        showStatus();
    });
    shown_.listen(item()->isInvited.changed, [this] { showInvitation(); });
    shown_.listen(item()->tableChangeSignal, [this] { showStatus(); });
    shown_.listen(item()->confirmed.changed, [this] { showStatus(); });
    using Row = FriendViewListItemRenderer;
    row().setButtonEnabled(Row::ON_CANCEL_FRIENDSHIP, !item()->isSocial);
    showInvitation();
    showStatus();
    item()->userModel()->getAvatarModel().then(
        shown_.bind([this] { row().setAvatarModel(item()->userModel()); }));
}

void FriendViewListItemRendererDataProvider::showInvitation() {
    if (!SystemUtil::isDesktopOS()) return;
    const bool isAway = !item()->isOnline();
    row().setButtonEnabled(FriendViewListItemRenderer::INVITE_FRIEND,
                           item()->isSocial && isAway && !item()->isInvited && social->takesInvites());
    row().setInviteFriendButtonToolTip(!item()->isSocial ? "toolTip.socialFriendRequired"
                                       : isAway          ? "toolTip.callFriend"
                                                         : "toolTip.friendAlreadyInTheGame");
}

void FriendViewListItemRendererDataProvider::showStatus() {
    const bool isSitting = item()->confirmed && item()->isSittingOnTable();
    if (isSitting) {
        const player::UserTableModel& table = *item()->table();
        if (table.gameType == table::GameType::SIT_N_GO) {
            row().setTourneyBoardInfo(table.tableName, table.minDeposit);
        } else {
            row().setRegularBoardInfo(table.tableName, table.minBlind);
        }
    } else if (!item()->confirmed) {
        row().setNotFriendStatus();
    } else if (item()->isOnline()) {
        row().setOnlineStatus();
    } else {
        row().setOfflineStatus();
    }
    row().setEnabledJoinToButton(isSitting);
}

} // namespace poker::profile
