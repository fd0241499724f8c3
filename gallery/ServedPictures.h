#pragma once

#include "Pages.h"
#include "controls/RemoteImage.h"
#include "display/GpuStage.h"
#include "display/Png.h"
#include "runtime/ProgramFiles.h"

namespace poker::gallery {

// The pictures that the local server gives out. Those that it doesn't have are still to come.
inline std::string served(const std::string& folder, const std::string& name, const char* size = "_150") {
    return programFile("../server/pictures/" + folder + "/" + name + size + ".png").string();
}

// A window whose pictures are such files.
inline Ref<DisplayObject> inTheMiddle(GpuStage& stage, const Ref<Control>& window) {
    static const auto load = [](controls::RemoteImage& image) {
        const std::string file(image.url());
        image.setTexture(std::filesystem::exists(file) ? Texture::fromBitmap(readPng(file)) : nullptr);
    };
    stage.objectAdded.add(unowned([](DisplayObject& added) {
        auto* image = dynamic_cast<controls::RemoteImage*>(&added);
        if (!image) return;
        load(*image);
        image->listen(ControlEvent::CHANGE, unowned([image] { load(*image); }));
    }));
    return inTheMiddle(window);
}

} // namespace poker::gallery
