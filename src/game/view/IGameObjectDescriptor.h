#pragma once

#include "kernel/Object.h"

namespace poker::game {

class MetaTable;

// Knows where everything is on every table.
class IGameObjectDescriptor {
public:
    virtual ~IGameObjectDescriptor() = default;
    // Once the main pictures are there. A table that is opened later is measured by the stage as it is then.
    virtual void init() {}
    // None when there is no such table. Only tables with video look otherwise for a VIP.
    virtual Ref<MetaTable> determinePreferredMetaTable(int placeCount, bool isVideo, bool isVip) = 0;
};

} // namespace poker::game
