#pragma once

#include "assets/AssetUtil.h"
#include "display/Png.h"
#include "foundation/locale/LocaleUtil.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "theme/Look.h"
#include "theme/PokerTheme.h"

namespace poker {

inline const std::vector<std::string> ATLASES{"main", "lobby", "market", "miniGames"};

// The program's own, at the texture scale 1, 2 or 3.
inline void addProgramPictures(int scale, const std::vector<std::string>& atlases = ATLASES) {
    auto& pictures = *assets::AssetUtil::getInstance();
    pictures.setScaleFactor(scale);
    const std::string size = "/" + std::to_string(scale) + "x/";
    const auto sheet = [scale](const std::string& pack) {
        return Texture::fromBitmap(readPng(pack + ".png"), scale);
    };
    for (const std::string& atlas : atlases) {
        const std::string pack = programFile("packs/texture" + size + atlas).string();
        pictures.addTextureAtlas(atlas, sheet(pack), *readFile(pack + ".xml"));
    }
    for (const std::string font : {theme::SEMI_BOLD_LETTERS, theme::SHADOWED_LETTERS}) {
        const std::string pack = programFile("packs/font" + size + font).string();
        pictures.addBitmapFont(font, sheet(pack), *readFile(pack + ".fnt"));
    }
}

// The program's own pictures, letters and English phrases, and its controls as it dresses them. What opens by
// itself in the lobby takes the pictures of that for an open lobby.
class ProgramLooks {
public:
    explicit ProgramLooks(const foundation::Looks& features,
                          const std::vector<std::string>& atlases = ATLASES, int scale = 1) {
        addProgramPictures(scale, atlases);
        foundation::LocaleUtil::getInstance()->addLocaleData(
            *readFile(programFile("packs/locale/Locale_en.xml")));
        theme.initialize();
        theme.initializeControls(*assets::AssetUtil::getInstance(), features);
    }

    theme::PokerMobileTheme theme;
};

} // namespace poker
