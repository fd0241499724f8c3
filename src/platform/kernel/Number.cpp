#include "kernel/Number.h"

#include <charconv>
#include <cmath>
#include <cstring>

namespace poker {

std::int32_t toInt32(double value) noexcept {
    constexpr double RANGE = 4294967296.0;
    if (value >= -2147483648.0 && value <= 2147483647.0) return static_cast<std::int32_t>(value);
    if (!std::isfinite(value)) return 0;
    double wrapped = std::fmod(std::trunc(value), RANGE);
    if (wrapped < 0) wrapped += RANGE;
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(wrapped));
}

NumberText::NumberText(double value) noexcept {
    if (!std::isfinite(value)) {
        const char* name = std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
        size_ = std::strlen(name);
        std::memcpy(text_, name, size_);
        return;
    }
    if (value == 0) value = 0; // no "-0"
    const bool plain = std::fabs(value) < 1e21 && (value == 0 || std::fabs(value) >= 1e-6);
    const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    size_ = static_cast<std::size_t>(std::to_chars(text_, text_ + sizeof text_, value, format).ptr - text_);
}

} // namespace poker
