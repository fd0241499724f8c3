#pragma once

#include <cstdint>
#include <limits>
#include <string>

namespace poker {

inline constexpr double NaN = std::numeric_limits<double>::quiet_NaN();

// A real number of the wire as a 32-bit integer: the fraction is dropped, larger values wrap, NaN and the
// infinities are 0.
std::int32_t toInt32(double value) noexcept;
inline std::uint32_t toUint32(double value) noexcept {
    return static_cast<std::uint32_t>(toInt32(value));
}

// The shortest decimal text that reads back as the same number; whole numbers without a point.
std::string numberText(double value);

} // namespace poker
