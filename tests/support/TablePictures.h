#pragma once

#include "assets/AssetUtil.h"
#include "display/text/Fonts.h"
#include "game/view/chips/Chip.h"
#include "kernel/Number.h"

namespace poker {

// What a table's scene asks for, as plain boxes, and a font.
inline void addTablePictures() {
    const auto add = [](const std::string& name) {
        assets::AssetUtil::getInstance()->addTexture(name, Texture::fromBitmap(Bitmap(40, 20)));
    };
    for (const char* name :
         {"table_half", "tableViewIcon", "tableViewLogo", "tableView_Mirlo", "armchair", "croupier",
          "croupier4", "croupierSpeechHint", "marketPopup_exchangeRadioDefaultBg",
          "notificationTourney_icon_TimeLimit", "avatar_progress_bg", "seat_glow", "chipCountContainer_bg",
          "dealerChip", "loading_bar"})
        add(name);
    for (const double marker : game::Chip::AMOUNT_MARKERS)
        add("chips_" + numberText(marker));
    Fonts::get().add("test", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
}

} // namespace poker
