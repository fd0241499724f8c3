/*
 * Rounds to decimal places and picks decimal digits out of doubles, by scaling with powers of ten.
 */
#include "foundation/utils/MathUtil.h"

#include <cmath>

namespace poker::foundation {

double MathUtil::roundToDecimal(double value, int places) {
    const double scale = std::pow(10.0, places);
    return std::floor(value * scale + 0.5) / scale;
}
double MathUtil::floorToDecimal(double value, int places) {
    const double scale = std::pow(10.0, places);
    return std::floor(value * scale) / scale;
}

int MathUtil::digitsCount(double value) {
    if (value == 0) return 1;
    value = std::abs(value);
    int count = 0;
    // The finite check ends the loop for an infinite value, once the power itself overflows.
    for (double power = 1; power <= value && std::isfinite(power); power *= 10)
        ++count;
    return count;
}

int MathUtil::getDigit(double value, int index) {
    const int count = digitsCount(value);
    if (!(value > 0) || index < 0 || index >= count) return 0;
    // Digit 1 of 5273: divided by 100 is 52.73, floored 52, and the remainder by 10 is 2.
    return static_cast<int>(std::fmod(std::floor(value / std::pow(10.0, count - 1 - index)), 10));
}

} // namespace poker::foundation
