#pragma once

#include <cstdint>

namespace poker {

// A side: of a label where its icon is, of a bubble where its arrow is.
enum class IconPosition : std::uint8_t { TOP, RIGHT, BOTTOM, LEFT };

} // namespace poker
