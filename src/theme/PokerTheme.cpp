#include "theme/PokerTheme.h"

#include "controls/View.h"
#include "display/text/Fonts.h"
#include "foundation/Wiring.h"
#include "kit/Label.h"
#include "runtime/ProgramFiles.h"
#include "theme/Look.h"

namespace poker::theme {

namespace {

// Pictures that are shown larger than they are: only a point in their middle stretches.
constexpr const char* STRETCHED[] = {
    "actionPanel_fon",
    "actionPanel_increase",
    "facebook_button",
    "vk_button_skin",
    "avatar_border",
    "default_avatar_mask",
    "lobby_video_mask",
    "place_view_holder",
    "seat_glow",
    "Tooltip_background",
    "TopScoreGold_Line 2",
    "progress_bar_background_skin",
    "button_up_skin",
    "button_disabled_skin",
    "filter_selected_skin",
    "alternate_button_up_skin",
    "check_default_icon",
    "check_default_selected_icon",
    "slider_minimum_track",
    "slider_maximum_track",
    "text_input_default",
    "actionPanel_button_skin",
    "actionPanel_minus_button_fon",
    "actionPanel_plus_button_fon",
    "actionPanel_bottom_skin",
    "RoomTypeButtonDefault",
    "RoomTypeButtonSelected",
    "table_sit_button",
    "callout-background-skin",
};

void setGrids(const assets::ResourceManager& assets) {
    for (const char* name : STRETCHED) {
        const Ref<Texture> texture = assets.getTexture(name);
        texture->setScale9Grid({texture->width() / 2 - 0.1, texture->height() / 2 - 0.1, 0.1, 0.1});
    }
    const auto bind = [&](const char* name, double x, double width, double height) {
        const Ref<Texture> texture = assets.getTexture(name);
        texture->setScale9Grid({x * texture->width(), 0, width, height > 0 ? height : texture->height()});
    };
    bind("playButton", 0.5, 0.1, 0);                      // to the sides only
    for (const char* action : {"fold", "check", "raise"}) // right of their signs
        bind(("actionPanel_" + std::string(action) + "_button_background_skin").c_str(), 0.7, 0.1, 0);
    bind("progress_bar_fill_skin", 0, 0.1, 0); // its right end stays round
    const double cell = assets.getTexture("table_cell_background")->width();
    bind("table_cell_background", 0, cell, 1); // its lower edge stays
}

// A store's button shows its name in plain letters.
void dressStoreButton(Button& button, const char* store) {
    const auto skin = drawing(store);
    skin->setWidth(3 * GRID_SIZE);
    skin->setHeight(GRID_SIZE);
    button.setSkin(skin);
    button.setHasLabel(false);
    button.setScaleWhenDown(0.99);
}

} // namespace

void PokerTheme::initialize() {
    assets::Size::isInBrowser = isInBrowser_;
    for (const auto& [name, file] : {std::pair{"", "OpenSans-Semibold.ttf"}, // of texts that name none
                                     {SEMI_BOLD, "OpenSans-Semibold.ttf"},
                                     {BOLD_CONDENSED, "OpenSans-CondBold.ttf"},
                                     {DIGITAL, "DSEG14Classic-Bold.ttf"}})
        Fonts::get().add(name, programFile(std::string("fonts/") + file).string());
    constexpr double READABLE = 0.025; // the face is a light one
    Fonts::get().add(CONDENSED, programFile("fonts/OpenSans-CondLight.ttf").string(), READABLE);
    // Names and chats hold whatever players write.
    Fonts::get().addDeviceFont(programFile("fonts/DejaVuSans.ttf").string());
    TextRenderer::style([](TextRenderer& text) { text.setFontStyles({.font = SEMI_BOLD, .size = 12}); });
    Label::style([](Label& label) { label.setFontStyles({.font = SEMI_BOLD, .size = 12}); });
    Label::style(STATUS_LABEL, [](Label& label) {
        label.setTouchable(false);
        label.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0xFFFFFF, .align = TextAlign::CENTER});
    });
    Label::style(PROGRESS_LABEL, [](Label& label) {
        label.setTouchable(false);
        label.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0x95DCF7, .align = TextAlign::CENTER});
    });
    Button::style(PRELOADER_BUTTON, [](Button& button) {
        button.setPadding(0, 2, 0, 2);
        button.setIconPosition(IconPosition::TOP);
        button.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0xFFFFFF});
    });
    for (const auto& [name, store] : {std::pair{"theme_style_name_button_google_play", "googlePlay"},
                                      {"theme_style_name_button_apple_app_store", "appStore"}})
        Button::style(name, [store = store](Button& button) { dressStoreButton(button, store); });
}

void PokerTheme::initializeControls(assets::ResourceManager& assets, const foundation::Looks& features) {
    setGrids(assets);
    look_ = make<Look>(Ref<assets::ResourceManager>(&assets));
    for (const auto registerFamily :
         {registerLabels, registerButtons, registerChoices, registerRanges, registerLists, registerPopups})
        registerFamily(*look_);
    for (const auto dress : features.rows())
        dress(*look_);
}

} // namespace poker::theme
