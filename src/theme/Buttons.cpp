#include "controls/DigitalLabel.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "kit/ToggleButton.h"
#include "theme/Look.h"

// Buttons with a text or a large skin.
namespace poker::theme {

namespace {

constexpr Tints KEY_TINTS{0xB3E5FC, 0x81D4FA, 0x4FC3F7, 0xE1F5FE, 0x29B6F6, 0x039BE5, 0x03A9F4, 0x9ED8F5};
constexpr Tints RED_TINTS{0xF44336, 0xD32F2F, 0xE53935, 0xEF9A9A, 0xE57373, 0xE57373, 0xE57373, WHITE};
constexpr Tints GREEN_TINTS{0x4CAF50, 0x388E3C, 0x43A047, WHITE, 0x81C784, 0x81C784, 0x81C784, WHITE};
constexpr Tints BLUE_TINTS{0x2196F3, 0x1976D2, 0x1E88E5, 0x90CAF9, 0x64B5F6, 0x64B5F6, 0x64B5F6, WHITE};
constexpr Tints GAME_ACTION_TINTS{WHITE,    0x808080, 0xC0C0C0, 0x606060,
                                  0x808080, 0x808080, 0x808080, 0x606060};
constexpr Tints FILTER_TINTS{WHITE, WHITE, WHITE, WHITE, 0x616161, 0x616161, 0x616161, 0x616161};
// Of pictures that show themselves what is disabled.
constexpr Tints UNTINTED{WHITE, WHITE, WHITE, WHITE, WHITE, WHITE, WHITE, WHITE};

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

void dressGreenAction(Button& button, const Look& look) {
    dressAction(button, look, GREEN_TINTS);
    button.setSkin(look.skin("button_disabled_skin", UNTINTED, LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE),
                   ButtonState::DISABLED);
    button.setFontStyles(semiBold(SMALL, DARK_GRAY), ButtonState::DISABLED);
}

constexpr assets::Size FILTER_SIZE{30, 22};

void dressFilter(Button& button, const Look& look, const char* picture) {
    dressGreenAction(button, look);
    button.setMinWidth(FILTER_SIZE);
    button.setSize(FILTER_SIZE, FILTER_SIZE);
    button.setPadding(0);
    button.setHasLabel(false);
    button.setIcon(look.icon(picture, FILTER_SIZE - DEFAULT_INDENT, FILTER_TINTS));
}

void dressPlaces(Button& button, const Look& look) {
    dressGreenAction(button, look);
    button.setPadding(0);
    button.setFontStyles(semiBold(BIG));
    button.setFontStyles(semiBold(BIG), ButtonState::DISABLED);
    button.setMinWidth(assets::Size(34, 32));
    button.setHeight(FILTER_SIZE);
}

void dressLobbyBar(Button& button, const Look& look, const char* picture) {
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
        button.setFontStyles({.font = BOLD_CONDENSED, .size = BIG, .color = color}, state);
    }
    button.setIcon(look.icon(picture, CONTROL_SIZE));
}

struct GameActionStyle {
    const char* name;
    const char* skin;
    const char* icon; // in a browser, on the skin that all share
};
constexpr GameActionStyle GAME_ACTIONS[] = {
    {"theme_style_name_button_game_action_call", "actionPanel_check_button_background_skin",
     "actionPanel_buttonIcon_ok"},
    {"theme_style_name_button_game_action_fold", "actionPanel_fold_button_background_skin",
     "actionPanel_buttonIcon_cross"},
    {"theme_style_name_button_game_action_raise", "actionPanel_raise_button_background_skin",
     "actionPanel_buttonIcon_arrow"}};

void dressGameAction(Button& button, const Look& look, const GameActionStyle& row) {
    const bool isToggle = dynamic_cast<ToggleButton*>(&button) != nullptr;
    const bool isFlat = isToggle || assets::Size::isInBrowser;
    button.setSkin(look.skin(isFlat ? "actionPanel_button_skin" : row.skin, GAME_ACTION_TINTS));
    button.setPaddingTop(4);
    button.setPaddingBottom(4);
    button.setGap(TINY_INDENT);
    const assets::Size width{220, 90};
    button.setMinWidth(width);
    button.setWidth(width);
    button.setScaleWhenDown(0.99);
    button.setFontStyles(semiBold(TINY, WHITE, TextAlign::CENTER));
    button.setFontStyles(semiBold(TINY, LIGHT_GRAY, TextAlign::CENTER), ButtonState::DISABLED);
    if (isToggle) {
        button.setIcon(look.skin("alternate_check_disabled", PLAIN, SMALL_CONTROL_SIZE, SMALL_CONTROL_SIZE));
        button.setIcon(look.skin("alternate_check_selected", PLAIN, SMALL_CONTROL_SIZE, SMALL_CONTROL_SIZE),
                       ButtonState::ANY_SELECTED);
        button.setFontStyles(semiBold(TINY, NEON_CYAN, TextAlign::CENTER), ButtonState::ANY_SELECTED);
        button.setPadding(4, GAP, 4, GAP);
        button.setWordWrap(true); // an amount may need a line of its own
        if (!assets::Size::isInBrowser) button.setHeight(GRID_SIZE - 2 * GAP);
    } else if (isFlat) {
        button.setIcon(look.icon(row.icon, SMALL_CONTROL_SIZE, {WHITE, WHITE, WHITE, 0x808080}));
        button.setHeight(20); // the panel is as high on every turn
    } else {
        button.setMinHeight(GRID_SIZE); // higher ones would cover the seats behind them
        button.setHeight(GRID_SIZE);
        button.setPadding(4, GAP, 4, GRID_SIZE / 2 + 2 * GAP); // clear of the sign
        button.setWordWrap(true);
    }
}

template <class Row, std::size_t N, class Dress>
void registerRows(Look& look, const Row (&rows)[N], Dress dress) {
    for (const Row& row : rows)
        look.style<Button>(row.name,
                           [&row, dress](Button& button, const Look& with) { dress(button, with, row); });
}

struct ActionStyle {
    const char* name;
    Tints tints;
};
constexpr ActionStyle ACTIONS[] = {{"theme_style_name_button_action_red", RED_TINTS},
                                   {"theme_style_name_button_action_blue", BLUE_TINTS}};

struct PictureStyle {
    const char* name;
    const char* picture;
};
constexpr PictureStyle LOBBY_BAR[] = {{"theme_style_name_button_lobby_luck", "icon_luck_up"},
                                      {"theme_style_name_button_lobby_market", "icon_market_up"},
                                      {"theme_style_name_button_lobby_top", "icon_tops_up"},
                                      {"theme_style_name_button_lobby_settings", "settings"}};
constexpr PictureStyle FILTERS[] = {{"zo-style-button-video", "table_icon_video"},
                                    {"zo-style-button-fast-table", "table_icon_speed"},
                                    {"zo-style-button-friends-at-table", "table_icon_friend"}};

// Texts that answer touches, without a skin.
struct TextStyle {
    const char* name;
    std::uint32_t color;
};
constexpr TextStyle TEXTS[] = {{"theme_style_name_button_rate_us_gray", LIGHT_GRAY},
                               {"theme_style_name_button_rate_us_blue", BLUE}};

void registerOthers(Look& look) {
    look.style<Button>("style_button_increase_currency", [](Button& button, const Look& with) {
        button.setSkin(with.skin("increase_button_up_skin"));
        button.setIcon(with.image("icon_plus"));
        button.setHasLabel(false);
        button.setSize(2 * MIDDLE_CONTROL_SIZE, MIDDLE_CONTROL_SIZE + GAP);
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_button_rate_us", [](Button& button, const Look& with) {
        button.setSkin(with.assets().getScale9Image("rate_us_button"));
        button.setPadding(GAP, DEFAULT_INDENT, GAP, DEFAULT_INDENT);
        button.setFontStyles(semiBold(SMALL));
        button.setScaleWhenDown(0.95);
    });
    for (const char* name : {"zo-style-button-search", "zo-style-button-webcam-lobby-video-table"}) {
        look.style<Button>(name, [](Button& button, const Look& with) {
            dressBaseButton(button);
            button.setSkin(with.skin("search-button"));
            button.setSize(LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE);
        });
    }
    look.style<Button>("theme_style_name_quick_paging_tables", [](Button& button, const Look& with) {
        dressBaseButton(button);
        Tints tints = UNTINTED;
        tints[0] = KEY_TINTS[0];
        tints[3] = KEY_TINTS[3];
        button.setSkin(with.skin("button_up_skin", tints, LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE));
        button.setWordWrap(true);
        button.setFontStyles(semiBold(SMALL, DARK_GRAY, TextAlign::CENTER));
    });
    look.style<Button>("theme_style_name_button_video_advertising", [](Button& button, const Look& with) {
        const assets::Size size{70, 54};
        button.setSkin(with.image("AdvertisingButtonEnable"));
        button.setSkin(with.image("AdvertisingButtonDisable"), ButtonState::DISABLED);
        button.setSize(size, 0.75 * size);
        button.setLabelOffset(0, 0.28 * 0.75 * size);
        button.setScaleWhenDown(0.99);
        button.setFontStyles(semiBold(SMALL));
    });
    look.style<Button>("theme_style_name_lobby_game_play_button", [](Button& button, const Look& with) {
        button.setSkin(
            with.skin("playButton", {WHITE, 0x99B3A6, 0xCCE6D9, DIMMED, WHITE, WHITE, WHITE, WHITE}));
        button.setPadding(DEFAULT_INDENT);
        button.setScaleWhenDown(0.99);
        button.setFontStyles(semiBold(MEDIUM));
    });
    look.style<Button>("THEME_STYLE_NAME_BUTTON_GAME_ACTION_BANK", [](Button& button, const Look& with) {
        button.setSkin(with.skin("actionPanel_bottom_skin"));
        button.setHeight(LARGE_CONTROL_SIZE); // the panel covers no player
        TextFormat format = button.fontStyles();
        if (format.font.empty()) format = semiBold(SMALL);
        format.color = 0;
        button.setFontStyles(format);
    });
    look.style<Button>("bottom_action_default_button_style_name", [](Button& button, const Look& with) {
        button.setSkin(with.skin("alternate_button_up_skin", {MINT, MINT, MINT, GRAY, MINT, MINT, MINT, GRAY},
                                 GRID_SIZE, SMALL_CONTROL_SIZE));
        button.setScaleWhenDown(0.98);
        button.setFontStyles(semiBold(TINY, 0xB0E0E6));
        button.setFontStyles(semiBold(TINY, GRAY), ButtonState::DISABLED);
    });
    look.style<Button>("theme_style_name_button_decrement_increment", [](Button& button, const Look& with) {
        const auto skin = with.skin("automate_betButton", UNTINTED);
        skin->setTextureFor(ButtonState::DISABLED, with.texture("automate_betButton_disable"));
        skin->setScale9Grid(with.assets().getDefaultScale9Rect("automate_betButton"));
        button.setSkin(skin);
        button.setFontStyles(semiBold(BIG));
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_button_automate_red", [](Button& button, const Look&) {
        button.setFontStyles(semiBold(assets::Size(10, 9), WHITE, TextAlign::CENTER));
    });
    look.style<Button>("style_name_button_spin", [](Button& button, const Look& with) {
        Tints tints = PLAIN;
        tints[3] = 0xC0C0C0;
        button.setSkin(with.skin("wheelOfFortune_spinBtnDefault", tints, 40, 40));
        button.setFontStyles(semiBold(SMALL));
    });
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

void registerButtons(Look& look) {
    look.style<Button>("", dressDefault);
    look.style<ToggleButton>("", dressDefault);
    look.style<Button>("theme_style_name_button_action_green", dressGreenAction);
    registerRows(look, ACTIONS, [](Button& button, const Look& with, const ActionStyle& row) {
        dressAction(button, with, row.tints);
    });
    registerRows(look, LOBBY_BAR, [](Button& button, const Look& with, const PictureStyle& row) {
        dressLobbyBar(button, with, row.picture);
    });
    registerRows(look, TEXTS, [](Button& button, const Look&, const TextStyle& row) {
        dressBaseButton(button);
        button.setFontStyles(semiBold(SMALL, row.color));
    });
    registerRows(look, GAME_ACTIONS, dressGameAction);
    for (const GameActionStyle& row : GAME_ACTIONS) {
        look.style<ToggleButton>(
            row.name, [&row](Button& button, const Look& with) { dressGameAction(button, with, row); });
    }
    for (const PictureStyle& row : FILTERS) {
        look.style<ToggleButton>(
            row.name, [&row](Button& button, const Look& with) { dressFilter(button, with, row.picture); });
    }
    look.style<Button>("zo-style-button-places", dressPlaces);
    look.style<ToggleButton>("zo-style-button-places", dressPlaces);
    registerOthers(look);
}

} // namespace poker::theme
