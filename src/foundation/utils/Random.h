#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "kernel/Error.h"

namespace poker::foundation {

// Random values for pictures, prices and developer tools; nothing secret depends on them.
struct Random {
    // The same ones again from here on.
    static void seed(std::uint64_t value);
    static bool getBoolean() { return share() > 0.5; }
    // Both ends included.
    static int getInt(int min = std::numeric_limits<int>::min(), int max = std::numeric_limits<int>::max());
    // The end is excluded.
    static double getNumber(double min, double max) { return min + share() * (max - min); }
    // Letters and digits without the zero.
    static std::string getString(int length = 10);
    // 0xRRGGBB
    static std::uint32_t getColor();

    template <class T>
    static T getElementFromArray(const std::vector<T>& list) {
        if (list.empty()) throw ArgumentError("Invalid arr value, or count");
        return list[static_cast<std::size_t>(getInt(0, static_cast<int>(list.size()) - 1))];
    }
    // So many different elements in random order; without a count, a random number of them.
    template <class T>
    static std::vector<T> getArrayFromArray(std::vector<T> list, int count = -1) {
        const int length = static_cast<int>(list.size());
        if (length == 0) throw ArgumentError("Invalid arr value, or count");
        if (count != -1 && (count < 0 || count > length - 1)) {
            throw ArgumentError("Count must be more 0, and less arr.length. Count: " + std::to_string(count));
        }
        if (count == -1) count = getInt(0, length);
        if (count == length) return list;
        shuffle(list);
        list.resize(static_cast<std::size_t>(count));
        return list;
    }
    template <class T>
    static void shuffle(std::vector<T>& list) {
        for (std::size_t i = list.size(); i > 1; --i) {
            std::swap(list[i - 1], list[static_cast<std::size_t>(getInt(0, static_cast<int>(i) - 1))]);
        }
    }

private:
    static double share(); // from 0 included to 1 excluded
};

} // namespace poker::foundation
