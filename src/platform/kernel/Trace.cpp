#include "kernel/Trace.h"

#include <cstdio>

namespace poker {

Signal<std::string_view>& traced() {
    static Signal<std::string_view> signal;
    return signal;
}

void trace(std::string_view line) {
    if (traced().hasListeners()) {
        traced().dispatch(line);
    } else {
        std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
    }
}

} // namespace poker
