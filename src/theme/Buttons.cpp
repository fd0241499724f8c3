#include "controls/Buttons.h"
#include "theme/Look.h"

// The styles of buttons that several rooms use, and of round ones.
namespace poker::theme {

namespace {

constexpr Tints KEY_TINTS{0xB3E5FC, 0x81D4FA, 0x4FC3F7, 0xE1F5FE, 0x29B6F6, 0x039BE5, 0x03A9F4, 0x9ED8F5};
constexpr Tints RED_TINTS{0xF44336, 0xD32F2F, 0xE53935, 0xEF9A9A, 0xE57373, 0xE57373, 0xE57373, WHITE};
constexpr Tints GREEN_TINTS{0x4CAF50, 0x388E3C, 0x43A047, WHITE, 0x81C784, 0x81C784, 0x81C784, WHITE};
constexpr Tints BLUE_TINTS{0x2196F3, 0x1976D2, 0x1E88E5, 0x90CAF9, 0x64B5F6, 0x64B5F6, 0x64B5F6, WHITE};
constexpr Tints CIRCLE_TINTS{WHITE, 0x00CCCC, 0x00FFFF, 0x808080, WHITE, WHITE, WHITE, WHITE};

struct ActionStyle {
    const char* name;
    Tints tints;
};
constexpr ActionStyle ACTIONS[] = {{"theme_style_name_button_action_red", RED_TINTS},
                                   {"theme_style_name_button_action_blue", BLUE_TINTS}};

// Round; the view gives them their size.
constexpr PictureStyle CIRCLES[] = {
    {"theme_style_name_button_profile_view_invite", "profileViewControlButtonIcon_invite"},
    {"theme_style_name_gift_received_button_delete", "popupRecievedGift_buttonDelete"},
    {"theme_style_name_gift_received_button_profile", "button_icon_sender_profile"},
    {"theme_style_name_button_profile_social_fb", "socialButtonIcon_fb_mobile"},
    {"theme_style_name_button_profile_social_vk", "socialButtonIcon_vk_mobile"},
    {"theme_style_name_button_profile_social_ok", "socialButtonIcon_ok_mobile"},
    {"theme_style_name_button_profile_social_go", "socialButtonIcon_go_mobile"},
    {"theme_style_name_button_profile_social_mir", "socialButtonIcon_mr_mobile"},
    {"theme_style_name_button_profile_social_fs", "socialButtonIcon_fs_mobile"},
    {"style_button_user_friend_add", "profileViewControlButtonIcon_friendAdd"},
    {"style_button_user_friend_remove", "profileViewControlButtonIcon_friendRemove"},
    {"style_button_user_social_unlock", "profileViewControlButtonIcon_locked"},
    {"style_button_user_profile", "avatarMenu_buttonProfile"},
    {"style_button_user_respect", "avatarMenu_and_profile_buttonRespect"},
    {"style_button_user_gift", "avatarMenu_and_Profile_buttonGift"},
    {"style_button_user_claim", "avatarMenu_buttonClaim"},
    {"style_button_user_message", "avatarMenu_buttonMessage"},
    {"style_button_user_goto_table", "avatarMenu_and_profile_buttonGotoTable"},
    {"theme_style_name_button_croupier_gift", "croupierMenu_buttonGift"},
    {"theme_style_name_button_croupier_respect", "croupierMenu_buttonRespect"},
};

void dressDefault(Button& button, const Look& look) {
    dressBaseButton(button);
    button.setSkin(look.skin("button_up_skin", KEY_TINTS, LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE));
    button.setFontStyles(semiBold(SMALL, DARK_GRAY));
}

void dressAction(Button& button, const Look& look, const Tints& tints) {
    dressBaseButton(button);
    button.setSkin(look.skin("button_up_skin", tints, LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE));
    button.setFontStyles(semiBold(SMALL, GRAY), ButtonState::DISABLED); // readable on the pale tints
    button.setMinWidth(2 * GRID_SIZE);
}

void dressNotification(controls::NotificationButton& button, const Look& look) {
    button.setIcon(look.icon("button_icon_message", assets::Size(26, 18), MINT_TINTS));
    const auto mark = look.image("icon_new_notifications");
    mark->setWidth(10);
    mark->setHeight(10);
    button.setIconNotification(mark);
    button.setSkin(look.skin("alternate_button_up_skin", MINT_TINTS));
    button.setHasLabel(false);
    button.setScaleWhenDown(0.99);
    button.setPadding(TINY_INDENT);
    button.setGap(TINY_INDENT);
    button.setMinTouchWidth(CONTROL_SIZE);
    button.setMinTouchHeight(CONTROL_SIZE);
    const assets::Size size{34, 30};
    button.setSize(size, size);
}

} // namespace

void dressBaseButton(Button& button) {
    button.setMinWidth(CONTROL_SIZE);
    button.setMinHeight(CONTROL_SIZE);
    button.setMinTouchWidth(CONTROL_SIZE);
    button.setMinTouchHeight(CONTROL_SIZE);
    button.setFontStyles(semiBold(SMALL));
    button.setFontStyles(semiBold(SMALL, LIGHT_GRAY), ButtonState::DISABLED);
    button.setScaleWhenDown(0.99);
    button.setPadding(GAP, DEFAULT_INDENT, GAP, DEFAULT_INDENT); // clear of the round ends
    button.setGap(GAP);
}

void dressGreenAction(Button& button, const Look& look) {
    dressAction(button, look, GREEN_TINTS);
    button.setSkin(look.skin("button_disabled_skin", UNTINTED, LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE),
                   ButtonState::DISABLED);
    button.setFontStyles(semiBold(SMALL, DARK_GRAY), ButtonState::DISABLED);
}

void registerButtons(Look& look) {
    look.style<Button>("", dressDefault);
    look.style<ToggleButton>("", dressDefault);
    look.style<Button>("theme_style_name_button_action_green", dressGreenAction);
    look.styles<Button>(ACTIONS, [](Button& button, const Look& with, const ActionStyle& row) {
        dressAction(button, with, row.tints);
    });
    for (const char* name : {"zo-style-button-search", "zo-style-button-webcam-lobby-video-table"}) {
        look.style<Button>(name, [](Button& button, const Look& with) {
            dressBaseButton(button);
            button.setSkin(with.skin("search-button"));
            button.setSize(LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE);
        });
    }
    look.styles<Button>(CIRCLES, [](Button& button, const Look& with, const PictureStyle& row) {
        button.setSkin(with.skin(row.picture, CIRCLE_TINTS));
        button.setHasLabel(false);
        button.setScaleWhenDown(0.99);
    });
    look.style<controls::NotificationButton>("", dressNotification);
}

} // namespace poker::theme
