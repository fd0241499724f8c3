#include "kernel/Number.h"

#include <charconv>
#include <cmath>

namespace poker {

std::int32_t toInt32(double value) noexcept {
    constexpr double RANGE = 4294967296.0;
    if (value >= -2147483648.0 && value <= 2147483647.0) return static_cast<std::int32_t>(value);
    if (!std::isfinite(value)) return 0;
    double wrapped = std::fmod(std::trunc(value), RANGE);
    if (wrapped < 0) wrapped += RANGE;
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(wrapped));
}

std::string numberText(double value) {
    if (!std::isfinite(value)) return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    if (value == 0) value = 0; // no "-0"
    const bool plain = std::fabs(value) < 1e21 && (value == 0 || std::fabs(value) >= 1e-6);
    const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, value, format).ptr};
}

} // namespace poker
