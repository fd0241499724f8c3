#pragma once

#include <cstdlib>

namespace poker {

// So many, or one where it is only tried whether the benchmarks still run: BRIEFLY=1
inline int rounds(int count) {
    return std::getenv("BRIEFLY") ? 1 : count;
}

} // namespace poker
