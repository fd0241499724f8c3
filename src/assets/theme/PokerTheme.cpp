/*
 * Registers the looks of the controls as style functions, each of which receives the control it
 * dresses. It goes in two stages: initialize() needs only the font files that come with the
 * program, while initializeControls() needs the main textures and so has to wait for them. Label
 * styles are derived from the words in their names by formatOf(); skins for buttons, bars and
 * inputs are built from textures by the helpers here.
 */
#include "assets/theme/PokerTheme.h"

#include "assets/ResourceManager.h"
#include "display/text/Fonts.h"
#include "kit/ImageSkin.h"
#include "kit/Label.h"
#include "kit/NumericStepper.h"
#include "kit/ProgressBar.h"
#include "kit/Slider.h"
#include "kit/TextInput.h"
#include "kit/ToggleButton.h"
#include "runtime/ProgramFiles.h"

namespace poker::assets {

namespace {

// Text formats refer to a face by these names, and initialize() adds the font files under the same
// ones; the two have to agree.
constexpr const char* SEMI_BOLD = "semibold";
constexpr const char* CONDENSED = "condensed";
constexpr const char* BOLD_CONDENSED = "bold condensed";

// The words of style names.
constexpr std::pair<const char*, double> SIZES[] = {
    {"_tiny", 10},          {"_small", 12},           {"_medium", 16}, {"_big", 16},
    {"_extreme_large", 60}, {"_extremely_giant", 60}, {"_large", 30}};
// The first word found wins, so a longer one stands before the one it contains: "_dark_green"
// before "_green", "_light_blue" before "_blue".
constexpr std::pair<const char*, std::uint32_t> COLORS[] = {
    {"_dark_green", 0x242911}, {"_light_gray", 0x7D7D7D}, {"_light_blue", 0x6BD1FF}, {"_yellow", 0xF6C737},
    {"_mint", 0xB3EDFB},       {"_green", 0x008000},      {"_red", 0xFF0000},        {"_blue", 0x007AFF}};

// Each name is both the key of a style and the text that formatOf() reads, so renaming one can
// change its look. Words that the tables don't know, such as "_bitmap", "_safe" or "_while", have
// no effect.
constexpr const char* LABEL_STYLES[] = {
    "style_label_myriad_pro_semi_bold_tiny_bitmap",
    "style_label_myriad_pro_semi_bold_tiny_red_bitmap",
    "style_label_myriad_pro_semi_bold_tiny_green_bitmap",
    "style_label_myriad_pro_semi_bold_tiny_while_bitmap",
    "style_label_myriad_pro_semi_bold_tiny_yellow_bitmap",
    "style_label_myriad_pro_semi_bold_medium_while_bitmap",
    "style_label_myriad_pro_semi_bold_medium_yellow_bitmap",
    "style_label_myriad_pro_semi_bold_tiny",
    "style_label_myriad_pro_semi_bold_tiny_yellow",
    "style_label_myriad_pro_semi_bold_small",
    "style_label_myriad_pro_semi_bold_small_centered",
    "style_label_myriad_pro_semi_bold_small_yellow",
    "style_label_myriad_pro_semi_bold_small_mint",
    "style_label_myriad_pro_semi_bold_small_green",
    "style_label_myriad_pro_semi_bold_small_light_gray_centered",
    "style_label_myriad_pro_semi_bold_small_red",
    "style_label_myriad_pro_semi_bold_small_red_centered",
    "style_label_myriad_pro_semi_bold_small_blue",
    "style_label_myriad_pro_semi_bold_tiny_safe",
    "style_label_myriad_pro_semi_bold_small_safe",
    "style_label_myriad_pro_semi_bold_small_red_safe",
    "style_label_myriad_pro_semi_bold_medium",
    "style_label_myriad_pro_semi_bold_medium_centered",
    "style_label_myriad_pro_semi_bold_medium_centered_mint",
    "style_label_myriad_pro_semi_bold_medium_mint_styles",
    "style_label_myriad_pro_semi_bold_medium_green",
    "style_label_myriad_pro_semi_bold_medium_safe",
    "style_label_myriad_pro_semi_bold_medium_yellow",
    "style_label_myriad_pro_semi_bold_big",
    "style_label_myriad_pro_semi_bold_big_centered",
    "style_label_myriad_pro_semi_bold_large",
    "style_label_myriad_pro_semi_bold_large_centered_yellow",
    "style_label_myriad_pro_semi_bold_extreme_large",
    "style_label_myriad_pro_semi_bold_centered_dark_green",
    "style_label_myriad_pro_condensed_tiny",
    "style_label_myriad_pro_condensed_small",
    "style_label_myriad_pro_condensed_small_blue",
    "style_label_myriad_pro_condensed_medium_mint_styles",
    "style_label_myriad_pro_condensed_medium_centered_mint_styles",
    "theme_style_name_label_small_red",
    "theme_style_name_label_small_light_blue",
    "theme_style_name_label_extremely_giant_bold",
    "style_label_myriad_pro_semi_bold_small_centered_safe_font_styles",
    "prompt-view-label",
};

// The middle of a picture's axis stretches.
Ref<ImageSkin> skin(const ResourceManager& assets, const char* name, std::uint32_t color = 0xFFFFFF) {
    const Ref<Texture> texture = assets.getTexture(name);
    auto made = make<ImageSkin>(texture);
    // For a picture of 40 by 20 the stretching part starts at 19.9, 9.9 and ends at the centre,
    // 20, 10. It is almost nothing, so the corners and edges keep their thickness at any larger
    // size.
    made->setScale9Grid({texture->width() / 2 - 0.1, texture->height() / 2 - 0.1, 0.1, 0.1});
    made->setDefaultColor(color);
    return made;
}

// Blends the red, green and blue bytes one by one and cuts off fractions. Blending 0x2E with 0xFF
// at a share of 0.2 gives 46 * 0.8 + 255 * 0.2 = 87.8, so 87 or 0x57. The share has to lie between
// 0 and 1, or a part could spill into the next byte.
std::uint32_t mixed(std::uint32_t color, std::uint32_t with, double share) {
    std::uint32_t result = 0;
    for (const int shift : {0, 8, 16}) {
        const double part = (color >> shift & 255) * (1 - share) + (with >> shift & 255) * share;
        result |= static_cast<std::uint32_t>(part) << shift;
    }
    return result;
}

// One key for all actions: its colour says what it does, its light whether it is touched.
void dressAction(Button& button, const ResourceManager& assets, std::uint32_t color) {
    const auto face = skin(assets, "button_up_skin", color);
    // A fifth of white lightens and a fifth of black darkens: 0x2E9372 becomes 0x57A88E under the
    // pointer and 0x24755B when pressed.
    face->setColorFor(ButtonState::HOVER, mixed(color, 0xFFFFFF, 0.2));
    face->setColorFor(ButtonState::DOWN, mixed(color, 0, 0.2));
    // Not derived from the action's colour, so disabled buttons look alike whatever they do.
    face->setColorFor(ButtonState::DISABLED, 0x7C8C88);
    button.setSkin(face);
    button.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0xFFFFFF});
    button.setPadding(4, 14, 5, 14);
    // Text inputs have the same least height, so the two match when side by side.
    button.setMinHeight(PokerTheme::CONTROL_SIZE);
    button.setScaleWhenDown(PokerTheme::BUTTON_SCALE_WHEN_DOWN_DEFAULT);
}

} // namespace

// Searches the name for known words; whatever isn't named keeps its default.
// "style_label_myriad_pro_semi_bold_small_red_centered" gives the semibold face, size 12, 0xFF0000
// and centred text. "style_label_myriad_pro_semi_bold_centered_dark_green" names no size and stays
// at 12.
TextFormat PokerTheme::formatOf(const std::string& styleName) {
    const auto has = [&](std::string_view word) { return styleName.find(word) != std::string::npos; };
    TextFormat format{.font = has("condensed") ? CONDENSED : SEMI_BOLD, .size = 12};
    // Stops at the first hit, because "_extreme_large" also contains "_large": going on would turn
    // its 60 into 30.
    for (const auto& [word, size] : SIZES) {
        if (!has(word)) continue;
        format.size = size;
        break;
    }
    for (const auto& [word, color] : COLORS) {
        if (!has(word)) continue;
        format.color = color;
        break;
    }
    // "prompt-view-label" has none of the known words, so its alignment is set by its full name.
    if (has("_centered") || styleName == "prompt-view-label") format.align = TextAlign::CENTER;
    // Comes after the first choice of face and replaces it:
    // "theme_style_name_label_extremely_giant_bold" doesn't contain "condensed" and started as
    // semibold.
    if (has("giant_bold")) format.font = BOLD_CONDENSED;
    return format;
}

void PokerTheme::initialize() {
    // The faces are read from the program's own files and not from the cache, so text can be drawn
    // before any bundle is loaded.
    for (const auto& [name, file] : {std::pair{SEMI_BOLD, "OpenSans-Semibold.ttf"},
                                     {CONDENSED, "OpenSans-CondLight.ttf"},
                                     {BOLD_CONDENSED, "OpenSans-CondBold.ttf"}})
        Fonts::get().add(name, programFile(std::string("fonts/") + file).string());
    TextRenderer::style([](TextRenderer& text) { text.setFontStyles({.font = SEMI_BOLD, .size = 12}); });
    // The style without a name sets face and size only; colour and alignment stay at the defaults
    // of TextFormat.
    Label::style([](Label& label) { label.setFontStyles({.font = SEMI_BOLD, .size = 12}); });
    Label::style(STATUS_LABEL, [](Label& label) {
        label.setTouchable(false);
        label.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0xFFFFFF, .align = TextAlign::CENTER});
    });
    Label::style(PROGRESS_LABEL, [](Label& label) {
        label.setTouchable(false);
        label.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0x95DCF7});
    });
    Button::style(PRELOADER_BUTTON, [](Button& button) {
        button.setPadding(0, 2, 0, 2);
        button.setIconPosition(IconPosition::TOP);
        button.setFontStyles({.font = SEMI_BOLD, .size = 12, .color = 0xFFFFFF});
    });
}

void PokerTheme::initializeControls(ResourceManager& manager) {
    // The styles outlive this call, so they capture this Ref by value, which keeps the manager
    // alive for them. Capturing the parameter by reference would leave them with nothing to rely
    // on.
    const Ref<ResourceManager> assets(&manager);
    initializePopups(manager);
    // The name is parsed once, at registration; the style carries the finished format and only
    // applies it.
    for (const char* name : LABEL_STYLES)
        Label::style(name, [format = formatOf(name)](Label& label) { label.setFontStyles(format); });
    // A null name registers the look for buttons in general instead of under a style name. The
    // inner function copies the colour, because it runs after this one has returned.
    const auto action = [&](const char* name, std::uint32_t color) {
        const auto dress = [assets, color](Button& button) { dressAction(button, *assets, color); };
        name ? Button::style(name, dress) : Button::style(dress);
    };
    // Buttons without a style name of their own thus get the same green as BUTTON_ACTION_GREEN.
    action(nullptr, 0x2E9372);
    action(BUTTON_ACTION_GREEN, 0x2E9372);
    action(BUTTON_ACTION_RED, 0xC8453C);
    action(BUTTON_ACTION_BLUE, 0x3A78B8);
    Check::style([assets](Check& check) {
        // Made inside the style, so that each check box has its own image and can show its own
        // selected state.
        auto box = make<ImageSkin>(assets->getTexture("check_default_icon"));
        box->setSelectedTexture(assets->getTexture("check_default_selected_icon"));
        check.setIcon(box);
        check.setFontStyles({.font = SEMI_BOLD, .size = 12});
        check.setGap(6);
    });
    Slider::style([assets](Slider& slider) { slider.setHeight(22); });
    // The slider's thumb and track are buttons, so they are dressed through named Button styles,
    // with the label switched off. The thumb is a plain Image, without the grid that lets the
    // track stretch.
    Button::style(Slider::THUMB, [assets](Button& button) {
        button.setHasLabel(false);
        button.setSkin(make<Image>(assets->getTexture("slider_thumb")));
    });
    Button::style(Slider::MINIMUM_TRACK, [assets](Button& button) {
        button.setHasLabel(false);
        button.setSkin(skin(*assets, "slider_maximum_track"));
    });
    // Background and fill both go through skin(), so their ends keep their shape while the middle
    // takes up the length.
    ProgressBar::style([assets](ProgressBar& bar) {
        bar.setBackgroundSkin(skin(*assets, "progress_bar_background_skin"));
        bar.setFillSkin(skin(*assets, "progress_bar_fill_skin"));
        bar.setPadding(1);
    });
    TextInput::style([assets](TextInput& input) {
        input.setBackgroundSkin(skin(*assets, "text_input_default"));
        input.setFontStyles({.font = SEMI_BOLD, .size = 12});
        input.setMinHeight(CONTROL_SIZE);
    });
}

} // namespace poker::assets
