#pragma once

#include <limits>
#include <string>

namespace poker::foundation {

// Chip counts and the like, in the player's language.
struct NumberFormatter {
    // "i-default", the device's own locale, until one is set.
    static void setLocaleID(const std::string& locale);

    // Grouped; with more digits than the budget (at least 3) shortened, as 12.3K. Zero and negative values
    // give "0".
    static std::string format(double value, int maxDigits = std::numeric_limits<int>::max());
    // Rounded to thousands, without separators: 1499 gives 1K.
    static std::string formatWithoutSeparators(double value);
    static std::string arabicToRoman(unsigned value);
    // Moves whole numbers and halves a little, so that they don't stand on a boundary.
    static double specify(double value, double offset = -0.01);
};

} // namespace poker::foundation
