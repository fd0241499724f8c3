#pragma once

#include "kernel/Object.h"

namespace poker::game {

class MetaTable;

// Knows the measures of every table.
class IGameObjectDescriptor {
public:
    virtual ~IGameObjectDescriptor() = default;
    // None when there is no such layout.
    virtual Ref<MetaTable> determinePreferredMetaTable(int placeCount, bool isVideo, bool isVip) const = 0;
};

} // namespace poker::game
