#pragma once

namespace poker::foundation {

struct MathUtil {
    // Halves go up: -2.5 gives -2.
    static double roundToDecimal(double value, int places);
    static double floorToDecimal(double value, int places);
    // Of the whole part; 1 for zero, 0 for what is smaller than 1.
    static int digitsCount(double value);
    // A decimal digit of a whole number, the leading one first; 0 where there is none.
    static int getDigit(double value, int index);
};

struct NumberUtil {
    static double testIsNaN(double value, double replacement) { return value != value ? replacement : value; }
};

} // namespace poker::foundation
