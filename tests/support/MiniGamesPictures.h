#pragma once

#include "assets/AssetUtil.h"

namespace poker {

// The same one for all that the bonus games show.
inline void addMiniGamesPictures(const Ref<Texture>& picture = Texture::fromBitmap(Bitmap(40, 40))) {
    const auto add = [&](const std::string& name) {
        assets::AssetUtil::getInstance()->addTexture(name, picture);
    };
    for (const char* name : {"drum", "drumDarkness", "arrow", "circle", "lampOn", "lampOff"})
        add(std::string("wheelOfFortune_") + name);
    for (const char* name : {"box", "frame", "reelsBg", "info", "currenciesButton", "launchButtonOn",
                             "launchButtonOff", "redLamp", "blueLamp", "grayLamp", "greenLamp"})
        add(std::string("automate_") + name);
    for (int symbol = 1; symbol <= 6; ++symbol)
        add("reel_item_" + std::to_string(symbol));
    for (const char* name : {"hint", "chip_currency", "coins_currency"})
        add(name);
}

} // namespace poker
