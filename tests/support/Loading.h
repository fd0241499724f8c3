#pragma once

#include <algorithm>

#include "controls/LoadingBar.h"
#include "support/Seen.h"

namespace poker {

// Whether a bar turns there, for who waits.
inline bool isLoading(DisplayObject& where) {
    return std::ranges::any_of(seen<controls::LoadingBar>(where),
                               [](const auto& bar) { return bar->isShowing(); });
}

} // namespace poker
