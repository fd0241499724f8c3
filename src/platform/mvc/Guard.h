#pragma once

#include <functional>
#include <vector>

#include "mvc/Injector.h"

namespace poker {

// Decides whether a command runs. A class with one operation, bool approve(), made anew for each question; it
// may read the triggering event or the payloads.
using Guard = std::function<bool(Injector&)>;

template <class T>
Guard guardOf() {
    return [](Injector& injector) { return injector.create<T>()->approve(); };
}

// In order; the first refusal ends the asking.
inline bool guardsApprove(const std::vector<Guard>& guards, Injector& injector) {
    for (const Guard& guard : guards) {
        if (!guard(injector)) return false;
    }
    return true;
}

} // namespace poker
