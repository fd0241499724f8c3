#pragma once

#include <string>
#include <vector>

#include "display/GpuStage.h"

namespace poker::gallery {

struct Page {
    const char* name;
    Ref<DisplayObject> (*build)(GpuStage& stage);
};
const std::vector<Page>& pages();

} // namespace poker::gallery
