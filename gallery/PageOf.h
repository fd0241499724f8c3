#pragma once

#include <functional>

#include "display/DisplayContainer.h"

namespace poker::gallery {

// The page of a window, which only its mediator knows elsewhere.
template <class P>
P& pageOf(DisplayContainer& group) {
    const std::function<P*(DisplayContainer&)> find = [&](DisplayContainer& in) -> P* {
        if (auto* found = dynamic_cast<P*>(&in)) return found;
        for (std::size_t i = 0; i < in.numChildren(); ++i) {
            auto* inner = dynamic_cast<DisplayContainer*>(in.childAt(i));
            if (P* found = inner ? find(*inner) : nullptr) return found;
        }
        return nullptr;
    };
    return *find(group);
}

} // namespace poker::gallery
