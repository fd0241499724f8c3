#pragma once

#include <string_view>

#include "kernel/Signal.h"

namespace poker {

// Writes a line to the debug output: the error stream, or whoever listens instead.
void trace(std::string_view line);
Signal<std::string_view>& traced();

} // namespace poker
