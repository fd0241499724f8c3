#include "controls/DigitalLabel.h"
#include "lobby/GameTypeButton.h"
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
    // Beneath an icon the text has 70 percent of the width.
    const double right =
        isIconAbove && !std::isnan(button.explicitWidth()) ? 0.3 * button.explicitWidth() : 0;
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
}

} // namespace

void dressGameTypeButtons(Look& look) {
    for (const GameTypeStyle& row : GAME_TYPES) {
        look.style<GameTypeButton>(row.name, [&row](GameTypeButton& button, const Look& with) {
            dressGameType(button, with, row);
            if (row.name != PLAY_NOW) return;
            button.setButtonViewFactory([] { return make<PlayNowButtonView>(40); });
            button.setButtonViewOffset(5, 0);
        });
    }
}

} // namespace poker::lobby
