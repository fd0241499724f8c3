#include "controls/Buttons.h"
#include "controls/View.h"
#include "game/panel/ActionPanelViews.h"
#include "game/view/chips/StackOfChips.h"
#include "kit/ButtonBar.h"
#include "kit/NumericStepper.h"
#include "kit/TextInput.h"
#include "theme/Look.h"

namespace poker::game {

using namespace theme;

namespace {

// --- what the player does

constexpr Tints ACTION_TINTS{WHITE, 0x808080, 0xC0C0C0, 0x606060, 0x808080, 0x808080, 0x808080, 0x606060};

struct ActionStyle {
    const char* name;
    const char* skin;
    const char* icon; // in a browser, on the skin that all share
};
constexpr ActionStyle ACTIONS[] = {
    {"theme_style_name_button_game_action_call", "actionPanel_check_button_background_skin",
     "actionPanel_buttonIcon_ok"},
    {"theme_style_name_button_game_action_fold", "actionPanel_fold_button_background_skin",
     "actionPanel_buttonIcon_cross"},
    {"theme_style_name_button_game_action_raise", "actionPanel_raise_button_background_skin",
     "actionPanel_buttonIcon_arrow"}};

void dressAction(Button& button, const Look& look, const ActionStyle& row) {
    const bool isToggle = dynamic_cast<ToggleButton*>(&button) != nullptr;
    const bool isFlat = isToggle || assets::Size::isInBrowser;
    button.setSkin(look.skin(isFlat ? "actionPanel_button_skin" : row.skin, ACTION_TINTS));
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

void dressBank(Button& button, const Look& look) {
    button.setSkin(look.skin("actionPanel_bottom_skin"));
    button.setHeight(LARGE_CONTROL_SIZE); // the panel covers no player
    TextFormat format = button.fontStyles();
    if (format.font.empty()) format = semiBold(SMALL);
    format.color = 0;
    button.setFontStyles(format);
}

void dressBottomAction(Button& button, const Look& look) {
    button.setSkin(look.skin("alternate_button_up_skin", {MINT, MINT, MINT, GRAY, MINT, MINT, MINT, GRAY},
                             GRID_SIZE, SMALL_CONTROL_SIZE));
    button.setScaleWhenDown(0.98);
    button.setFontStyles(semiBold(TINY, 0xB0E0E6));
    button.setFontStyles(semiBold(TINY, GRAY), ButtonState::DISABLED);
}

void dressBottomStepper(NumericStepper& stepper, const Look& look) {
    const auto makeKey = [&look](const char* picture) {
        return [with = Ref<const Look>(&look), picture] {
            auto button = make<Button>();
            button->setPaddingTop(-1);
            button->setSize(GRID_SIZE, 14);
            button->setFontStyles(semiBold(TINY));
            button->setSkin(with->skin(picture, GRAY_HOVER_TINTS));
            return button;
        };
    };
    stepper.setHeight(10);
    stepper.setButtonFactories(makeKey("actionPanel_minus_button_fon"),
                               makeKey("actionPanel_plus_button_fon"));
    stepper.setButtonLabels("-", "+");
}

void dressPanel(BaseActionPanelView& panel, const Look& look) {
    const bool isInBrowser = assets::Size::isInBrowser;
    panel.setWidth(isInBrowser ? 300 : 330);
    panel.setPadding(isInBrowser ? static_cast<double>(DEFAULT_INDENT) : NAN, DEFAULT_INDENT, 1,
                     DEFAULT_INDENT);
    if (isInBrowser) panel.setBackgroundSkin(look.assets().getScale9Image("actionPanel_fon"));
}

void dressActions(Look& look) {
    look.style<BaseActionPanelView>("", dressPanel);
    look.styles<Button>(ACTIONS, dressAction);
    look.styles<ToggleButton>(ACTIONS, dressAction);
    look.style<ButtonGroup>("theme_style_name_game_action_button_group", [](ButtonGroup& group, const Look&) {
        group.setGap(TINY_INDENT);
        group.setDistributed(true);
    });
    look.style<Button>("THEME_STYLE_NAME_BUTTON_GAME_ACTION_BANK", dressBank);
    look.style<Button>("bottom_action_default_button_style_name", dressBottomAction);
    look.style<ButtonGroup>("bottom_action_default_button_group_style_name",
                            [](ButtonGroup& group, const Look&) {
                                group.setButtonStyleName("bottom_action_default_button_style_name");
                            });
    look.style<NumericStepper>("bottom_action_default_numeric_stepper_style_name", dressBottomStepper);
}

// --- at the table and round it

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

void dressSidePanel(Button& button, const Look& look, const PictureStyle& row) {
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
    button.setIcon(look.skin(row.picture, MINT_TINTS));
}

void dressSit(Button& button, const Look& look) {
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

void dressQuickPaging(Button& button, const Look& look) {
    dressBaseButton(button);
    button.setSkin(look.skin("button_up_skin", {0xB3E5FC, WHITE, WHITE, 0xE1F5FE, WHITE, WHITE, WHITE, WHITE},
                             LARGE_CONTROL_SIZE, LARGE_CONTROL_SIZE));
    button.setWordWrap(true);
    button.setFontStyles(semiBold(SMALL, DARK_GRAY, TextAlign::CENTER));
}

void dressChips(StackOfChips& stack, const Look& look) {
    const double size = stack.sizeOnFelt;
    stack.setSize(35 * size, (assets::Size::isInBrowser ? 12 : 14) * size);
    stack.setGap(2 * size);
    stack.setChipsGap(2 * size);
    stack.setChipsStackIntent(look.texture("chips_1")->height() / 3.8 * size);
    stack.setChipsShadowSkin(look.image("chips_shadow"));
    stack.setLabelBackground(look.assets().getScale9Image("chipCountContainer_bg"));
    stack.setTextTop(assets::Size::isInBrowser ? 0 : -1.2 * size); // a line is higher than the box
    stack.setFontStyles(semiBold(SMALL * size, WHITE, TextAlign::CENTER));
}

void dressTable(Look& look) {
    look.style<StackOfChips>("", dressChips);
    look.styles<Button>(SIDE_PANEL, dressSidePanel);
    look.style<Button>("theme_style_name_open_top_panel", [](Button& button, const Look& with) {
        button.setIcon(with.icon("ArrowInCircleToLeft", assets::Size(36, 30), MINT_TINTS));
        button.setHasLabel(false);
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_quick_paging_tables", dressQuickPaging);
    look.style<Button>("theme_style_name_button_table_sit", dressSit);
    // A second name on a sit button: the same without its arrow.
    look.style<Button>("theme_style_name_button_table_sit_reserved",
                       [](Button& button, const Look&) { button.setIcon(nullptr); });
}

// --- the lists of tables

constexpr PictureStyle FILTERS[] = {{"zo-style-button-video", "table_icon_video"},
                                    {"zo-style-button-fast-table", "table_icon_speed"},
                                    {"zo-style-button-friends-at-table", "table_icon_friend"}};
constexpr Tints FILTER_TINTS{WHITE, WHITE, WHITE, WHITE, 0x616161, 0x616161, 0x616161, 0x616161};
constexpr assets::Size FILTER_SIZE{30, 22};

void dressFilter(Button& button, const Look& look, const PictureStyle& row) {
    dressGreenAction(button, look);
    button.setSkin(look.skin("filter_selected_skin", UNTINTED), ButtonState::ANY_SELECTED);
    button.setMinWidth(FILTER_SIZE);
    button.setSize(FILTER_SIZE, FILTER_SIZE);
    button.setPadding(0);
    button.setHasLabel(false);
    button.setIcon(look.icon(row.picture, FILTER_SIZE - DEFAULT_INDENT, FILTER_TINTS));
}

void dressPlaces(Button& button, const Look& look) {
    dressGreenAction(button, look);
    button.setPadding(0);
    button.setFontStyles(semiBold(BIG));
    button.setFontStyles(semiBold(BIG), ButtonState::DISABLED);
    button.setMinWidth(assets::Size(34, 32));
    button.setHeight(FILTER_SIZE);
}

void dressSearch(TextInput& input, const Look& look) {
    dressInput(input, look);
    const assets::Size height{28, 24};
    input.setSize(assets::Size(120, 110), height);
    input.setGap(GAP);
    input.setIcon(look.image("search-button", height - DEFAULT_INDENT));
}

Ref<Button> makeRoomTypeTab(const Look& look) {
    auto tab = make<controls::ToggleButtonWithShadowSkin>();
    tab->setUnstyled();
    tab->setSkin(look.skin("RoomTypeButtonDefault"));
    tab->setSelectedSkin(look.image("RoomTypeButtonSelected"));
    tab->setScaleWhenDown(0.99);
    tab->setMinWidth(GRID_SIZE);
    tab->setMinHeight(GRID_SIZE);
    tab->setMinTouchWidth(GRID_SIZE);
    tab->setMinTouchHeight(GRID_SIZE);
    tab->setIconPosition(IconPosition::TOP);
    tab->setPadding(TINY_INDENT);
    for (const auto& [state, color] : {std::pair{ButtonState::ANY, NEON_CYAN},
                                       {ButtonState::HOVER, WHITE},
                                       {ButtonState::ANY_SELECTED, WHITE},
                                       {ButtonState::DISABLED, LIGHT_GRAY}}) {
        tab->setFontStyles({.font = CONDENSED, .size = CONDENSED_TINY, .color = color}, state);
    }
    return tab;
}

void dressLists(Look& look) {
    look.styles<ToggleButton>(FILTERS, dressFilter);
    look.style<Button>("zo-style-button-places", dressPlaces);
    look.style<ToggleButton>("zo-style-button-places", dressPlaces);
    look.style<TextInput>("theme_style_name_search_text_input", dressSearch);
    look.style<TabBar>("theme_style_name_room_type_tab_bar", [](TabBar& bar, const Look& with) {
        bar.setGap(10);
        bar.setButtonFactory([look = Ref<const Look>(&with)] { return makeRoomTypeTab(*look); });
    });
}

} // namespace

void dressGame(Look& look) {
    dressActions(look);
    dressTable(look);
    dressLists(look);
}

} // namespace poker::game
