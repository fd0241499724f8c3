#pragma once

#include <vector>

#include "display/DisplayContainer.h"

namespace poker::gallery {

// All that lie in the group, and below.
template <class T>
std::vector<T*> allOf(DisplayContainer& group) {
    std::vector<T*> found;
    if (auto* same = dynamic_cast<T*>(&group)) found.push_back(same);
    for (std::size_t i = 0; i < group.numChildren(); ++i) {
        auto* inner = dynamic_cast<DisplayContainer*>(group.childAt(i));
        if (!inner) continue;
        for (T* more : allOf<T>(*inner))
            found.push_back(more);
    }
    return found;
}

// The page of a window, which only its mediator knows elsewhere.
template <class P>
P& pageOf(DisplayContainer& group) {
    return *allOf<P>(group).at(0);
}

} // namespace poker::gallery
