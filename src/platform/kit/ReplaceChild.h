#pragma once

#include "display/DisplayContainer.h"

namespace poker {

// Shows what is wanted where another one has shown so far; either may be none.
template <class T>
void replaceChild(DisplayContainer& owner, Ref<T>& shown, const Ref<T>& wanted, std::size_t index) {
    if (shown == wanted) return;
    if (shown) shown->removeFromParent();
    shown = wanted;
    if (shown) owner.addChildAt(shown, index);
}

} // namespace poker
