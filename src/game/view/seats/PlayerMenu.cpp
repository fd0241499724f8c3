#include "game/view/seats/PlayerMenu.h"

#include "controls/View.h"
#include "foundation/platform/SystemUtil.h"
#include "kit/ListCollection.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"
#include "profile/VideoAvatar.h"
#include "profile/window/PlayerActions.h"
#include "video/VideoClaim.h"

namespace poker::game {

using foundation::SystemUtil;
using profile::PopUpMenu;
using profile::PopUpMenuItem;

namespace {
constexpr const char* SHOW_PROFILE = "showProfile";
constexpr const char* SEND_GIFT = "sendGift";
constexpr const char* SEND_RESPECT = "sendRespect";
constexpr const char* PRIVATE_MESSAGE = "privateMessage";
} // namespace

std::vector<PopUpMenuItem> PlayerMenu::itemsFor(const player::UserBaseModel& player, bool isVideo) const {
    std::vector<PopUpMenuItem> items;
    if (SystemUtil::isAppRuntime())
        items.push_back({.name = SHOW_PROFILE, .styleName = "style_button_user_profile"});
    if (users->isApplicationGlobalUserId(player.globalUserId())) return items;
    items.push_back(
        {.name = SEND_GIFT, .styleName = "style_button_user_gift", .toolTip = phrase("toolTip.sendGift")});
    items.push_back({.name = SEND_RESPECT,
                     .styleName = "style_button_user_respect",
                     .toolTip = phrase("toolTip.sendRespect"),
                     .closeOnSelf = false});
    items.push_back({.name = PRIVATE_MESSAGE,
                     .styleName = "style_button_user_message",
                     .toolTip = phrase("toolTip.writeMessage")});
    if (isVideo)
        items.push_back({.name = CLAIM_VIDEO,
                         .styleName = "style_button_user_claim",
                         .toolTip = phrase("toolTip.videoClaim")});
    return items;
}

void PlayerMenu::showProfile(const Ref<player::UserBaseModel>& player) {
    profiles->open({.user = player});
}

void PlayerMenu::choose(const PopUpMenuItem& item, const Ref<player::UserBaseModel>& player,
                        PopUpMenu& menu) {
    if (item.name == SHOW_PROFILE) return showProfile(player);
    if (item.name == SEND_GIFT) return actions->give(player);
    if (item.name == PRIVATE_MESSAGE) return actions->write(player);
    if (item.name != SEND_RESPECT) throw Error("avatar button type is invalid " + item.name);
    if (me->respects().availableAmount() <= 0) menu.hide(); // the market opens
    actions->respect(player);
}

void PlayerMenu::claimVideo(const player::UserBaseModel& player, int tableId,
                            const profile::GameAvatar& avatar) {
    const auto* seen = dynamic_cast<const profile::VideoAvatar*>(&avatar);
    const Maybe<Bitmap> picture = seen ? seen->snapShot() : Maybe<Bitmap>();
    if (picture)
        claims->open({.globalUserId = player.globalUserId(), .tableId = tableId, .picture = *picture});
}

void PlayerMenu::setAway(const PopUpMenu& menu, bool isAway) {
    const auto& items = menu.dataProvider();
    const auto isClaim = [](const Any& item) { return item.get<PopUpMenuItem>().name == CLAIM_VIDEO; };
    if (items && items->indexOf(isClaim) >= 0)
        items->changeField(CLAIM_VIDEO, &PopUpMenuItem::isEnabled, !isAway);
}

void PlayerMenu::attach(PopUpMenu& menu, const std::vector<PopUpMenuItem>& items, Control& avatar) {
    menu.setDataProvider(make<ListCollection>(std::vector<Any>(items.begin(), items.end())));
    menu.setDefaultButtonSize(DEFAULT_POPUP_BUTTON_SIZE);
    // With a mouse the menu opens by hovering: a tap opens the player's window.
    menu.setOpening(items.empty()               ? PopUpMenu::Opening::NONE
                    : SystemUtil::isDesktopOS() ? PopUpMenu::Opening::HOVER
                                                : PopUpMenu::Opening::TRIGGERED);
    menu.setTarget(&avatar);
}

} // namespace poker::game
