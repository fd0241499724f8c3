/*
 * Finds the neighbour of an element, given its index or its value. A value is first turned into an
 * index, then at() does the step and the checks for all four public methods. The results point
 * into the caller's list, so they last only until it is destroyed or its elements move.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "kernel/Error.h"

namespace poker::foundation {

// Stepping through a list. Past its ends there is none or, when safe, the element at the end.
struct VectorUtil {
    template <class T>
    static const T* getPrevByIndex(int index, const std::vector<T>& vector, bool safe = false) {
        return at(index, -1, vector, safe);
    }
    template <class T>
    static const T* getNextByIndex(int index, const std::vector<T>& vector, bool safe = false) {
        return at(index, 1, vector, safe);
    }
    template <class T>
    static const T* getPrevByValue(const T& value, const std::vector<T>& vector, bool safe = false) {
        return at(indexOf(value, vector), -1, vector, safe);
    }
    template <class T>
    static const T* getNextByValue(const T& value, const std::vector<T>& vector, bool safe = false) {
        return at(indexOf(value, vector), 1, vector, safe);
    }

private:
    // The first match counts: in {5, 7, 5, 9} the next after 5 is 7. A missing value gives -1,
    // which at() refuses with an Error, even when safe.
    template <class T>
    static int indexOf(const T& value, const std::vector<T>& vector) {
        const auto found = std::find(vector.begin(), vector.end(), value);
        return found == vector.end() ? -1 : static_cast<int>(found - vector.begin());
    }
    template <class T>
    static const T* at(int index, int step, const std::vector<T>& vector, bool safe) {
        const int length = static_cast<int>(vector.size());
        // Checks the start, not the target, so an empty list throws for every index.
        if (index < 0 || index >= length) throw Error("Index is not valid: " + std::to_string(index));
        const int next = index + step;
        // In a list of three, stepping on from index 2 gives null or, when safe, element 2 again.
        if (next < 0 || next >= length) return safe ? &vector[static_cast<std::size_t>(index)] : nullptr;
        return &vector[static_cast<std::size_t>(next)];
    }
};

} // namespace poker::foundation
