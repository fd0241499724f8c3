#include "controls/DigitalLabel.h"
#include "controls/UnderlinedTextRenderer.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "kit/ButtonBar.h"
#include "kit/ToggleGroup.h"
#include "lobby/GameTypeButton.h"
#include "lobby/popups/RateUsPopup.h"
#include "lobby/webcams/LobbyWebCamButton.h"
#include "theme/Look.h"

namespace poker::lobby {

using namespace theme;

namespace {

constexpr const char* PLAY_NOW = "style_name_button_lobby_type_play_now";
struct GameTypeStyle {
    const char* name;
    IconPosition iconPosition;
    std::uint32_t light = 0x3399FF;
    const char* slash = "Ray";
};
constexpr GameTypeStyle GAME_TYPES[] = {{"style_name_button_lobby_type_select", IconPosition::BOTTOM},
                                        {PLAY_NOW, IconPosition::TOP, 0xFF0000, "Ray_red"},
                                        {"style_name_button_lobby_type_video", IconPosition::TOP},
                                        {"style_name_button_lobby_type_tourney", IconPosition::BOTTOM}};

void dressGameType(GameTypeButton& button, const Look& look, const GameTypeStyle& row) {
    TextFormat format{.font = BOLD_CONDENSED, .size = LARGE, .leading = -8};
    button.setFontStyles(format);
    button.setLabelRendererFactory(
        [light = row.light] { return make<controls::GameTypeViewTextRenderer>(light); });
    const bool isIconAbove = row.iconPosition == IconPosition::TOP;
    // Beneath an icon the text has 70 percent of the width, and room for "CAMERA" on a tablet.
    const double right =
        isIconAbove && !std::isnan(button.explicitWidth()) ? 0.28 * button.explicitWidth() : 0;
    button.setPadding(Size(12, 35), right, 0, 0);
    button.setGap(isIconAbove ? 0 : -format.leading);
    button.setLabelOffset(isIconAbove ? 10 : 0, 0);
    button.setHorizontalAlign(isIconAbove ? HorizontalAlign::LEFT : HorizontalAlign::CENTER);
    button.setVerticalAlign(VerticalAlign::TOP);
    button.setIconPosition(row.iconPosition);
    button.setSlashImage(look.image(row.slash));
    button.setIconFilter(row.light, 8);
    button.setWordWrap(true);
    button.setScaleWhenHovering(0.99);
    button.setScaleWhenDown(0.98);
    if (row.name != PLAY_NOW) return;
    button.setButtonViewFactory([] { return make<PlayNowButtonView>(40); });
    button.setButtonViewOffset(5, 0);
}

// --- the bars

constexpr PictureStyle BOTTOM_BAR[] = {{"theme_style_name_button_lobby_luck", "icon_luck_up"},
                                       {"theme_style_name_button_lobby_market", "icon_market_up"},
                                       {"theme_style_name_button_lobby_top", "icon_tops_up"},
                                       {"theme_style_name_button_lobby_settings", "settings"}};

void dressBottomBar(Button& button, const Look& look, const PictureStyle& row) {
    dressBaseButton(button);
    const bool isSmall = foundation::EnvironmentUtil::isPoker3() || foundation::EnvironmentUtil::isRurer4();
    button.setSkin(look.skin("alternate_button_up_skin", MINT_TINTS));
    button.setSize((isSmall ? 2.5 : 5) * MIDDLE_CONTROL_SIZE,
                   isSmall ? 2 * MIDDLE_CONTROL_SIZE : LARGE_CONTROL_SIZE);
    button.setHasLabel(!isSmall);
    button.setPadding(GAP); // long words need the room
    for (const auto& [state, color] : {std::pair{ButtonState::HOVER, LIGHT_BLUE},
                                       {ButtonState::DOWN, LIGHT_BLUE},
                                       {ButtonState::UP, MINT},
                                       {ButtonState::DISABLED, LIGHT_GRAY}}) {
        button.setFontStyles({.font = BOLD_CONDENSED, .size = Size(BIG, 13), .color = color}, state);
    }
    button.setIcon(look.icon(row.picture, CONTROL_SIZE));
}

void dressVideoAdvertising(Button& button, const Look& look) {
    const assets::Size size{70, 54};
    button.setSkin(look.image("AdvertisingButtonEnable"));
    button.setSkin(look.image("AdvertisingButtonDisable"), ButtonState::DISABLED);
    button.setSize(size, 0.75 * size);
    button.setLabelOffset(0, 0.28 * 0.75 * size);
    button.setScaleWhenDown(0.99);
    button.setFontStyles(semiBold(SMALL));
}

// --- the web-cams

void dressWebCamTab(LobbyWebCamButton& tab, const Look& look) {
    const assets::Size width{42, 35};
    constexpr double HEIGHT = 80;
    tab.setSkin(look.skin("WebCam_button", GRAY_HOVER_TINTS, width, HEIGHT));
    tab.setSize(width, HEIGHT);
    tab.setHitTexture(look.texture("WebCam_button"));
    tab.setIcon(look.skin("VideoButton_Arrow", GRAY_HOVER_TINTS));
    tab.setFontStyles(semiBold(MEDIUM));
    tab.setFontStyles(semiBold(MEDIUM, 0xC0C0C0), ButtonState::HOVER);
    tab.setGap(TINY_INDENT);
    tab.setPadding(TINY_INDENT);
    tab.setScaleWhenDown(0.98);
}

// --- the preview of a table

constexpr PictureStyle ARROWS[] = {{"theme_style_name_lobby_game_left_button", "LobbyGameLeftSkin"},
                                   {"theme_style_name_lobby_game_right_button", "LobbyGameRightSkin"}};
constexpr Tints ARROW_TINTS{WHITE, LIGHT_BLUE, YELLOW, DIMMED, WHITE, WHITE, WHITE, WHITE};

void dressArrow(Button& button, const Look& look, const PictureStyle& row) {
    button.setIcon(look.icon(row.picture, GRID_SIZE, ARROW_TINTS));
    button.setScaleWhenDown(0.99);
}

void dressChair(Button& button, const Look& look) {
    button.setSkin(
        look.skin("place_view_holder", {WHITE, 0x00CC00, 0x00FF00, DIMMED, WHITE, WHITE, WHITE, WHITE}));
    button.setIcon(look.image("table_sit_button_arrow"));
    button.setHasLabel(false);
}

void dressPlay(Button& button, const Look& look) {
    button.setSkin(look.skin("playButton", {WHITE, 0x99B3A6, 0xCCE6D9, DIMMED, WHITE, WHITE, WHITE, WHITE}));
    button.setPadding(DEFAULT_INDENT);
    button.setScaleWhenDown(0.99);
    button.setFontStyles(semiBold(MEDIUM));
}

// --- the rating

// Texts that answer touches, without a skin.
struct TextStyle {
    const char* name;
    std::uint32_t color;
};
constexpr TextStyle RATING_TEXTS[] = {{"theme_style_name_button_rate_us_gray", LIGHT_GRAY},
                                      {"theme_style_name_button_rate_us_blue", BLUE}};

void dressRatingText(Button& button, const Look&, const TextStyle& row) {
    dressBaseButton(button);
    button.setFontStyles(semiBold(SMALL, row.color));
}

void dressRating(Button& button, const Look& look) {
    button.setSkin(look.assets().getScale9Image("rate_us_button"));
    button.setPadding(GAP, DEFAULT_INDENT, GAP, DEFAULT_INDENT);
    button.setFontStyles(semiBold(SMALL));
    button.setScaleWhenDown(0.95);
}

void dressRatingCheck(Check& check, const Look& look) {
    check.setIcon(look.assets().getScale9Image("rate_us_check_box_icon"));
    check.setIcon(look.image("rate_us_check_mark"), ButtonState::ANY_SELECTED);
    check.setGap(GAP);
    check.setFontStyles(semiBold(SMALL, 0xBABABA));
    check.setLabelRendererFactory([] {
        auto text = make<controls::UnderlinedTextRenderer>();
        text->setLineDisplayObject(make<Quad>(1, 1, 0xBABABA));
        return text;
    });
}

} // namespace

void dressLobby(Look& look) {
    look.styles<GameTypeButton>(GAME_TYPES, dressGameType);
    look.style<ButtonGroup>("theme_style_name_lobby_game_button_group", [](ButtonGroup& group, const Look&) {
        group.setGap(Size(0, -30)); // a page's buttons overlap
        group.setDistributed(false);
    });
    look.styles<Button>(BOTTOM_BAR, dressBottomBar);
    look.style<Button>("theme_style_name_button_video_advertising", dressVideoAdvertising);
    look.style<LobbyWebCamButton>("", dressWebCamTab);
    look.styles<Button>(ARROWS, dressArrow);
    look.style<Button>("theme_style_name_lobby_place", dressChair);
    look.style<Button>("theme_style_name_lobby_game_play_button", dressPlay);
    look.styles<Button>(RATING_TEXTS, dressRatingText);
    look.style<Button>("theme_style_name_button_rate_us", dressRating);
    look.style<Check>(RateUsPopup::THEME_STYLE_NAME_CHECK_RATE_US, dressRatingCheck);
}

} // namespace poker::lobby
