#pragma once

#include <string_view>
#include <vector>

namespace poker::lobby {

// The dark squares of the code that phones read a text from, row by row, without the light edge that it
// needs. Throws an Error for more than 106 bytes.
std::vector<std::vector<bool>> qrCode(std::string_view text);

} // namespace poker::lobby
