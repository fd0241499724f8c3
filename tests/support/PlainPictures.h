#pragma once

#include <filesystem>

#include "assets/AssetUtil.h"
#include "runtime/Files.h"
#include "support/ProjectFile.h"

namespace poker {

// All pictures that the program has, as plain boxes. Real ones that a test loads come first: atlases are
// searched in the order of their names.
inline void addPlainPictures() {
    auto& pictures = *assets::AssetUtil::getInstance();
    if (pictures.hasTextureAtlas("plain")) return;
    std::string atlas = "<TextureAtlas>";
    const auto add = [&](std::string_view name) {
        atlas += "<SubTexture name=\"" + std::string(name) + R"(" x="0" y="0" width="20" height="20"/>)";
    };
    for (const auto& sheet : std::filesystem::recursive_directory_iterator(projectFile("assets/pictures"))) {
        if (!sheet.is_regular_file()) continue;
        const std::string drawings = *readFile(sheet.path());
        const std::string_view start = "<svg id=\"";
        auto at = drawings.find(start);
        if (at == std::string::npos) add(sheet.path().stem().string());
        for (; at != std::string::npos; at = drawings.find(start, at + 1)) {
            const auto name = at + start.size();
            add(std::string_view(drawings).substr(name, drawings.find('"', name) - name));
        }
    }
    pictures.addTextureAtlas("plain", Texture::fromBitmap(Bitmap(20, 20)), atlas + "</TextureAtlas>");
}

} // namespace poker
