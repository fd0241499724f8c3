#pragma once

#include "support/Seen.h"

namespace poker::gallery {

// The page of a window, which only its mediator knows elsewhere.
template <class P>
P& pageOf(DisplayContainer& group) {
    return *present<P>(group).at(0);
}

} // namespace poker::gallery
