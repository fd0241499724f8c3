#include "controls/DigitalLabel.h"
#include "kit/CrossLineLabel.h"
#include "kit/Label.h"
#include "theme/Look.h"

namespace poker::theme {

namespace {

constexpr auto CENTER = TextAlign::CENTER;

struct LabelStyle {
    const char* name;
    const char* font;
    assets::Size size;
    std::uint32_t color = WHITE;
    TextAlign align = TextAlign::LEFT;
};

constexpr LabelStyle LABELS[] = {
    {"style_label_myriad_pro_semi_bold_tiny_bitmap", SEMI_BOLD_LETTERS, SMALL, WHITE, CENTER},
    {"style_label_myriad_pro_semi_bold_tiny_red_bitmap", SEMI_BOLD_LETTERS, SMALL, RED, CENTER},
    {"style_label_myriad_pro_semi_bold_tiny_green_bitmap", SEMI_BOLD_LETTERS, SMALL, GREEN, CENTER},
    {"style_label_myriad_pro_semi_bold_tiny_while_bitmap", SHADOWED_LETTERS, TINY, WHITE, CENTER},
    {"style_label_myriad_pro_semi_bold_tiny_yellow_bitmap", SHADOWED_LETTERS, TINY, YELLOW, CENTER},
    {"style_label_myriad_pro_semi_bold_medium_while_bitmap", SHADOWED_LETTERS, MEDIUM, WHITE, CENTER},
    {"style_label_myriad_pro_semi_bold_medium_yellow_bitmap", SHADOWED_LETTERS, MEDIUM, YELLOW, CENTER},
    {"style_label_myriad_pro_semi_bold_tiny", SEMI_BOLD, TINY},
    {"style_label_myriad_pro_semi_bold_tiny_yellow", SEMI_BOLD, TINY, YELLOW},
    {"style_label_myriad_pro_semi_bold_tiny_safe", SEMI_BOLD, TINY},
    {"style_label_myriad_pro_semi_bold_small_centered", SEMI_BOLD, SMALL, WHITE, CENTER},
    {"style_label_myriad_pro_semi_bold_small_yellow", SEMI_BOLD, SMALL, YELLOW},
    {"style_label_myriad_pro_semi_bold_small_mint", SEMI_BOLD, SMALL, MINT},
    {"style_label_myriad_pro_semi_bold_small_green", SEMI_BOLD, SMALL, GREEN},
    {"style_label_myriad_pro_semi_bold_small_light_gray_centered", SEMI_BOLD, SMALL, LIGHT_GRAY, CENTER},
    {"style_label_myriad_pro_semi_bold_small_red", SEMI_BOLD, SMALL, RED},
    {"style_label_myriad_pro_semi_bold_small_red_centered", SEMI_BOLD, SMALL, RED, CENTER},
    {"style_label_myriad_pro_semi_bold_small_blue", SEMI_BOLD, SMALL, BLUE},
    {"style_label_myriad_pro_semi_bold_small_safe", SEMI_BOLD, SMALL},
    {"style_label_myriad_pro_semi_bold_small_red_safe", SEMI_BOLD, SMALL, RED},
    {"style_label_myriad_pro_semi_bold_small_centered_safe_font_styles", SEMI_BOLD, SMALL, WHITE, CENTER},
    {"prompt-view-label", SEMI_BOLD, SMALL, WHITE, CENTER},
    {"theme_style_name_label_small_light_blue", SEMI_BOLD, SMALL, LIGHT_BLUE},
    {"theme_style_name_label_small_red", SEMI_BOLD, SMALL, RED},
    {"style_label_myriad_pro_semi_bold_medium", SEMI_BOLD, MEDIUM},
    {"style_label_myriad_pro_semi_bold_medium_safe", SEMI_BOLD, MEDIUM},
    {"style_label_myriad_pro_semi_bold_medium_centered", SEMI_BOLD, MEDIUM, WHITE, CENTER},
    {"style_label_myriad_pro_semi_bold_medium_centered_mint", SEMI_BOLD, MEDIUM, MINT, CENTER},
    {"style_label_myriad_pro_semi_bold_medium_mint_styles", SEMI_BOLD, MEDIUM, MINT},
    {"style_label_myriad_pro_semi_bold_medium_green", SEMI_BOLD, MEDIUM, GREEN},
    {"style_label_myriad_pro_semi_bold_medium_yellow", SEMI_BOLD, MEDIUM, YELLOW},
    {"style_label_myriad_pro_semi_bold_centered_dark_green", SEMI_BOLD, MEDIUM, 0x323232,
     CENTER}, // on light ground
    {"style_label_myriad_pro_semi_bold_large_centered_yellow", SEMI_BOLD, assets::Size(20), YELLOW, CENTER},
    {"style_label_myriad_pro_semi_bold_big", SEMI_BOLD, BIG},
    {"style_label_myriad_pro_semi_bold_big_centered", SEMI_BOLD, BIG, WHITE, CENTER},
    {"style_label_myriad_pro_semi_bold_large", SEMI_BOLD, LARGE},
    {"theme_style_name_label_extremely_giant_bold", SEMI_BOLD, LARGE},
    {"style_label_myriad_pro_semi_bold_extreme_large", SEMI_BOLD, EXTREME_LARGE},
    {"style_label_myriad_pro_condensed_tiny", CONDENSED, CONDENSED_TINY},
    {"style_label_myriad_pro_condensed_small", CONDENSED, CONDENSED_SMALL},
    {"style_label_myriad_pro_condensed_small_blue", CONDENSED, CONDENSED_SMALL, LIGHT_BLUE},
    {"style_label_myriad_pro_condensed_medium_mint_styles", CONDENSED, MEDIUM, MINT},
    {"style_label_myriad_pro_condensed_medium_centered_mint_styles", CONDENSED, MEDIUM, MINT, CENTER},
};

void dressDefault(Label& label, const Look&) {
    label.setTouchable(false);
    label.setFontStyles(semiBold(SMALL));
    label.setDisabledFontStyles(semiBold(SMALL, LIGHT_GRAY));
}

void dressToolTip(Label& label, const Look& look) {
    label.setFontStyles({.font = CONDENSED, .size = CONDENSED_SMALL});
    label.setPadding(TINY_INDENT, DEFAULT_INDENT, TINY_INDENT, DEFAULT_INDENT);
    label.setBackgroundSkin(look.image("Tooltip_background"));
}

} // namespace

void registerLabels(Look& look) {
    for (const char* name :
         {"", "style_label_myriad_pro_semi_bold_small", "zo-notification-description-label"}) {
        look.style<Label>(name, dressDefault);
    }
    for (const LabelStyle& style : LABELS) {
        look.style<Label>(style.name, [&style](Label& label, const Look&) {
            label.setTouchable(false);
            label.setFontStyles(
                {.font = style.font, .size = style.size, .color = style.color, .align = style.align});
        });
    }
    look.style<Label>("style_label_tool_tip", dressToolTip);
    for (const auto& [name, size] :
         {std::pair{"", SMALL}, {"theme_style_name_action_cross_line_label", BIG}}) {
        look.style<CrossLineLabel>(name, [size = size](CrossLineLabel& label, const Look&) {
            label.setTextRendererFactory([] { return make<CrossLineTextRenderer>(); });
            label.setTouchable(false);
            label.setFontStyles(semiBold(size));
        });
    }
    look.style<CrossLineTextRenderer>("", [](CrossLineTextRenderer& text, const Look& with) {
        text.setLineThickness(2);
        text.setLine(with.image("miniRedLine"));
        text.setSlanted(true);
    });
    look.style<controls::DigitalLabel>("", [](controls::DigitalLabel& label, const Look&) {
        label.setFontStyles({.font = DIGITAL, .size = BIG, .color = 0xFFFF00});
        label.setLabelBackGroundFontColor(0x808080);
    });
}

} // namespace poker::theme
