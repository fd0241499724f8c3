#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace poker {

// Numbers as lines and files have them, the highest byte first. There are at most eight.
inline std::string toBigEndian(std::uint64_t value, int count) {
    std::string bytes;
    while (--count >= 0)
        bytes += static_cast<char>(value >> (8 * count));
    return bytes;
}
inline std::uint64_t fromBigEndian(std::string_view bytes) {
    std::uint64_t value = 0;
    for (const char byte : bytes)
        value = value << 8 | static_cast<std::uint8_t>(byte);
    return value;
}

} // namespace poker
