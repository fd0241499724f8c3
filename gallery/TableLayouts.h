/*
 * Creates a GameObjectDescriptor through an injector that knows AssetUtil, and calls init() on it
 * before handing it out.
 */
#pragma once

#include "assets/AssetUtil.h"
#include "game/view/GameObjectDescriptor.h"

namespace poker::gallery {

inline Ref<game::GameObjectDescriptor> tableLayouts() {
    Injector injector;
    injector.map<assets::AssetUtil>().toInstance(&assets::AssetUtil::getInstance);
    const auto tables = injector.create<game::GameObjectDescriptor>();
    tables->init();
    return tables;
}

} // namespace poker::gallery
