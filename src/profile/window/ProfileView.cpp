#include "profile/window/ProfileView.h"

#include <algorithm>

#include "controls/Buttons.h"
#include "foundation/format/NumberFormatter.h"
#include "profile/CurrencyContainer.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/StatisticsView.h"

namespace poker::profile {

using player::CurrencyType;

namespace {

constexpr const char* LOCKED = "style_button_user_social_unlock";
constexpr struct {
    const char* socialType;
    const char* style;
} NETWORKS[] = {
    {"FB", "theme_style_name_button_profile_social_fb"},
    {"OK", "theme_style_name_button_profile_social_ok"},
    {"VK", "theme_style_name_button_profile_social_vk"},
    {"GOOGLE_PLAY", "theme_style_name_button_profile_social_go"},
    {"MIR", "theme_style_name_button_profile_social_mir"},
    {"FS", "theme_style_name_button_profile_social_fs"},
};

constexpr double AMOUNT_SHARE = 25; // percent: there is room for four

void setAmount(CurrencyContainer& container, double amount) {
    constexpr int DIGITS = 5;
    container.setText(foundation::NumberFormatter::format(amount, DIGITS));
}

} // namespace

ProfileView::ProfileView() {
    avatar_ = add(make<ExtendedAvatar>(), {.left = 0, .top = 0, .width = FACE_WIDTH});
    level_ = add(make<controls::ExtendedProgressBar>(),
                 {.left = 0, .top = TINY_INDENT, .below = avatar_, .width = FACE_WIDTH});

    const std::vector<PlayerButton> buttons{
        {BUTTON_SOCIAL, LOCKED, "toolTip.unBlockSocialProfile"},
        {BUTTON_SHOW_GIFTS_SHOP, "style_button_user_gift", "toolTip.sendGift"},
        {BUTTON_MESSAGE, "style_button_user_message", "toolTip.writeMessage"},
        {BUTTON_FRIEND_ADD_REMOVE, "style_button_user_friend_add", "toolTip.inviteFriendship"},
        {BUTTON_FRIEND_TO_TABLE, "style_button_user_goto_table", "toolTip.gotoTable"},
        {BUTTON_RESPECT, "style_button_user_respect", "toolTip.sendRespect"},
    };
    buttons_ = add(make<PlayerButtons>(*this, buttons), {.left = DEFAULT_INDENT, .after = avatar_, .top = 0});

    amounts_ =
        add(Row{},
            {.left = DEFAULT_INDENT, .after = avatar_, .right = 0, .bottom = TINY_INDENT, .above = level_});
    const auto amount = [](int currency) {
        auto container = make<CurrencyContainer>();
        container->setCurrency(currency);
        return container;
    };
    chips_ = amounts_->add(amount(CurrencyType::CHIPS), {.percentWidth = AMOUNT_SHARE});
    coins_ = amounts_->add(amount(CurrencyType::COINS), {.percentWidth = AMOUNT_SHARE});
    respects_ = amount(CurrencyType::RESPECTS);
    messages_ = amount(CurrencyType::SMS);

    statistics_ = add(make<StatisticsView>(),
                      {.left = 0, .right = 0, .top = DEFAULT_INDENT, .below = level_, .bottom = 0});
}

// Nothing of this player shows with the next one.
void ProfileView::onRemovedFromStage() {
    ProfilePage::onRemovedFromStage();
    respects_->removeFromParent();
    messages_->removeFromParent();
    avatar_->clearAll();
}

void ProfileView::initButtons(const std::vector<EventType>& allowed) {
    for (const EventType& button : {BUTTON_SOCIAL, BUTTON_SHOW_GIFTS_SHOP, BUTTON_MESSAGE,
                                    BUTTON_FRIEND_ADD_REMOVE, BUTTON_FRIEND_TO_TABLE, BUTTON_RESPECT}) {
        buttons_->change(button, &ButtonItem::isVisible, std::ranges::count(allowed, button) > 0);
    }
}

void ProfileView::setSocialLinkButton(const Text& socialType) {
    const auto* network =
        std::ranges::find_if(NETWORKS, [&](const auto& row) { return socialType == row.socialType; });
    const bool isKnown = network != std::end(NETWORKS);
    buttons_->change(BUTTON_SOCIAL, &ButtonItem::styleName, isKnown ? network->style : LOCKED);
    buttons_->change(BUTTON_SOCIAL, &ButtonItem::toolTip,
                     phrase(isKnown ? "toolTip.lookSocialProfile" : "toolTip.unBlockSocialProfile"));
}

void ProfileView::setButtonFriendStateAdd() {
    setButtonEnabled(BUTTON_FRIEND_ADD_REMOVE, true);
    buttons_->change(BUTTON_FRIEND_ADD_REMOVE, &ButtonItem::toolTip, phrase("toolTip.inviteFriendship"));
    buttons_->change(BUTTON_FRIEND_ADD_REMOVE, &ButtonItem::styleName, "style_button_user_friend_add");
}

void ProfileView::setButtonFriendStateRemove() {
    buttons_->change(BUTTON_FRIEND_ADD_REMOVE, &ButtonItem::toolTip, phrase("toolTip.cancelFriendship"));
    buttons_->change(BUTTON_FRIEND_ADD_REMOVE, &ButtonItem::styleName, "style_button_user_friend_remove");
}

void ProfileView::setButtonFriendToTableShown(bool isShown) {
    buttons_->change(BUTTON_FRIEND_TO_TABLE, &ButtonItem::isVisible, isShown);
}

void ProfileView::setChipsAmount(double amount) {
    setAmount(*chips_, amount);
}
void ProfileView::setCoinsAmount(double amount) {
    setAmount(*coins_, amount);
}
void ProfileView::setAvailableRespects(double amount) {
    join(respects_, amount);
}
void ProfileView::setMessagesAmount(double amount) {
    join(messages_, amount);
}

void ProfileView::join(const Ref<CurrencyContainer>& amount, double value) {
    amounts_->add(amount, {.percentWidth = AMOUNT_SHARE});
    setAmount(*amount, value);
}

void ProfileView::setOnlineStatus() {
    setStatus(phrase("popups.userProfilePopup.profile.online"), StatusColor::ONLINE);
}
void ProfileView::setOfflineStatus() {
    setStatus(phrase("popups.userProfilePopup.profile.offline"), StatusColor::OFFLINE);
}
void ProfileView::setNotFriendStatus() {
    setStatus(phrase("popups.userProfilePopup.profile.notFriend"), StatusColor::OTHER);
}
void ProfileView::setSitsBoardStatus(const Text& tableName, double minBlind) {
    setStatus(tableText(tableName, minBlind), StatusColor::OTHER);
}
void ProfileView::setStatus(Words text, std::uint32_t color) {
    setHeaderLineText(std::move(text));
    setHeaderLineColor(color);
}

void ProfileView::setUserAvatar(const Ref<player::UserBaseModel>& user) {
    avatar_->setData(user);
}

void ProfileView::setLevelProgress(double progress, double required) {
    level_->setMaximum(required);
    level_->setValue(progress);
}

} // namespace poker::profile
