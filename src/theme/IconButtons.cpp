#include "controls/Buttons.h"
#include "theme/Look.h"

// Buttons whose face is an icon.
namespace poker::theme {

namespace {

constexpr Tints CIRCLE_TINTS{WHITE, 0x00CCCC, 0x00FFFF, 0x808080, WHITE, WHITE, WHITE, WHITE};
constexpr Tints TABLE_ARROW_TINTS{WHITE, LIGHT_BLUE, YELLOW, DIMMED, WHITE, WHITE, WHITE, WHITE};

struct PictureStyle {
    const char* name;
    const char* picture;
};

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
// Icon over text.
constexpr PictureStyle SIDE_PANEL[] = {
    {"theme_style_name_button_game_sidepanel_exit", "gameSidePanel_icon_exit"},
    {"theme_style_name_button_game_sidepanel_change", "gameSidePanel_icon_change"},
    {"theme_style_name_button_game_sidepanel_leave", "gameSidePanel_icon_leave"},
    {"theme_style_name_button_game_sidepanel_away", "gameSidePanel_icon_away"},
    {"theme_style_name_button_game_sidepanel_rebuy", "gameSidePanel_icon_rebuy"},
    {"theme_style_name_button_game_sidepanel_settings", "gameSidePanel_icon_settings"},
    {"theme_style_name_button_game_sidepanel_screenshot", "gameSidePanel_icon_screenshot"},
};
// They carry "theme_style_name_button_chat_callout_custom_style" too.
constexpr PictureStyle CHAT_CALLOUT[] = {
    {"theme_style_name_button_chat_callout_message", "chat_message_icon_button"},
    {"theme_style_name_button_chat_callout_claim", "chat_claim_icon_button"},
    {"theme_style_name_button_chat_callout_add_to_blacklist", "chat_black_list_icon_button"},
    {"theme_style_name_button_chat_callout_copy_message", "chat_copy_message_icon_button"},
};
constexpr PictureStyle TABLE_ARROWS[] = {{"theme_style_name_lobby_game_left_button", "LobbyGameLeftSkin"},
                                         {"theme_style_name_lobby_game_right_button", "LobbyGameRightSkin"}};

// No more than an icon in a square.
struct IconStyle {
    const char* name;
    const char* picture;
    assets::Size square;
};
constexpr IconStyle ICONS[] = {
    {"theme_style_name_button_chat_private", "chatView_personIcon", CONTROL_SIZE},
    {"theme_style_name_button_collections_info", "actionButtonIcon_info", {20, 18}},
    {"theme_style_name_button_gift_info", "actionButtonIcon_info", CONTROL_SIZE}};

Ref<DisplayObject> invisible() {
    auto quad = make<Quad>(1, 1);
    quad->setAlpha(0);
    return quad;
}

void dressSidePanel(Button& button, const Look& look, const char* picture) {
    button.setSkin(invisible());
    for (const auto& [state, color] : {std::pair{ButtonState::DOWN, LIGHT_BLUE},
                                       {ButtonState::HOVER, LIGHT_BLUE},
                                       {ButtonState::UP, MINT},
                                       {ButtonState::DISABLED, LIGHT_GRAY}}) {
        button.setFontStyles(semiBold(SMALL, color), state);
    }
    button.setScaleWhenDown(0.99);
    button.setIconPosition(IconPosition::TOP);
    button.setMinWidth(CONTROL_SIZE);
    button.setMinHeight(CONTROL_SIZE);
    button.setIcon(look.skin(picture, MINT_TINTS));
}

void dressChatCallout(Button& button, const Look&) {
    button.setSkin(invisible());
    button.setGap(SMALL_INDENT);
    button.setHorizontalAlign(HorizontalAlign::LEFT);
    button.setFontStyles(semiBold(SMALL));
    button.setScaleWhenDown(0.99);
    button.setHeight(LARGE_CONTROL_SIZE);
    button.setPaddingTop(1);
    button.setPaddingBottom(1);
}

void dressTableSit(Button& button, const Look& look) {
    button.setSkin(look.skin("table_sit_button"));
    const auto arrow = look.image("table_sit_button_arrow");
    arrow->setWidth(CONTROL_SIZE);
    arrow->setHeight(CONTROL_SIZE);
    button.setIcon(arrow);
    const double size = 1.2 * GRID_SIZE;
    button.setSize(size, size);
    button.setFontStyles(semiBold(SMALL));
    button.setPivot(size / 2, size / 2); // a seat places it by its middle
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

void registerIconButtons(Look& look) {
    for (const PictureStyle& row : CIRCLES) {
        look.style<Button>(row.name, [&row](Button& button, const Look& with) {
            button.setSkin(with.skin(row.picture, CIRCLE_TINTS));
            button.setHasLabel(false);
            button.setScaleWhenDown(0.99);
        });
    }
    for (const PictureStyle& row : SIDE_PANEL) {
        look.style<Button>(row.name, [&row](Button& button, const Look& with) {
            dressSidePanel(button, with, row.picture);
        });
    }
    look.style<Button>("theme_style_name_button_chat_callout_custom_style", dressChatCallout);
    for (const PictureStyle& row : CHAT_CALLOUT) {
        look.style<Button>(row.name, [&row](Button& button, const Look& with) {
            button.setIcon(with.image(row.picture, MIDDLE_CONTROL_SIZE));
        });
    }
    for (const PictureStyle& row : TABLE_ARROWS) {
        look.style<Button>(row.name, [&row](Button& button, const Look& with) {
            button.setIcon(with.icon(row.picture, GRID_SIZE, TABLE_ARROW_TINTS));
            button.setScaleWhenDown(0.99);
        });
    }
    for (const IconStyle& row : ICONS) {
        look.style<Button>(row.name, [&row](Button& button, const Look& with) {
            button.setIcon(with.image(row.picture, row.square));
            button.setScaleWhenDown(0.99);
        });
    }
    look.style<Button>("theme_style_name_button_smile_panel", [](Button& button, const Look& with) {
        button.setSkin(with.image("chat_textInput_smile", CONTROL_SIZE));
        button.setSize(CONTROL_SIZE, CONTROL_SIZE);
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_chat_button_send", [](Button& button, const Look& with) {
        button.setSkin(with.skin("alternate_button_up_skin"));
        button.setFontStyles(semiBold(MEDIUM));
        button.setPadding(TINY_INDENT);
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_open_top_panel", [](Button& button, const Look& with) {
        button.setIcon(with.icon("ArrowInCircleToLeft", assets::Size(36, 30), MINT_TINTS));
        button.setHasLabel(false);
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_button_table_sit", dressTableSit);
    // A second name on a sit button: the same without its arrow.
    look.style<Button>("theme_style_name_button_table_sit_reserved",
                       [](Button& button, const Look&) { button.setIcon(nullptr); });
    look.style<controls::NotificationButton>("", dressNotification);
}

} // namespace poker::theme
