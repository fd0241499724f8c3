#pragma once

#include <filesystem>

#include "assets/AssetUtil.h"
#include "runtime/Files.h"
#include "support/SourceFolder.h"

namespace poker {

// All pictures that the program has, as plain boxes. Real ones that a test loads come first: atlases are
// searched in the order of their names.
inline void addPlainPictures() {
    std::string atlas = "<TextureAtlas>";
    const auto add = [&](std::string_view name) {
        atlas += "<SubTexture name=\"" + std::string(name) + R"(" x="0" y="0" width="20" height="20"/>)";
    };
    for (const auto& sheet : std::filesystem::recursive_directory_iterator(sourceFile("assets/pictures"))) {
        if (!sheet.is_regular_file()) continue;
        add(sheet.path().stem().string());
        const std::string drawings = *readFile(sheet.path());
        const std::string_view start = "<svg id=\"";
        for (auto at = drawings.find(start); at != std::string::npos; at = drawings.find(start, at + 1)) {
            const auto name = at + start.size();
            add(std::string_view(drawings).substr(name, drawings.find('"', name) - name));
        }
    }
    assets::AssetUtil::getInstance()->addTextureAtlas("plain", Texture::fromBitmap(Bitmap(20, 20)),
                                                      atlas + "</TextureAtlas>");
}

} // namespace poker
