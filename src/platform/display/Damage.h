#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace poker {

// Pixels of a surface, counted from its upper left corner.
struct PixelArea {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    bool isEmpty() const { return left >= right || top >= bottom; }
    long size() const { return isEmpty() ? 0 : static_cast<long>(right - left) * (bottom - top); }
    bool meets(const PixelArea& other) const { return !intersection(other).isEmpty(); }
    bool holds(const PixelArea& other) const {
        return left <= other.left && top <= other.top && right >= other.right && bottom >= other.bottom;
    }
    PixelArea intersection(const PixelArea& other) const {
        return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
                std::min(bottom, other.bottom)};
    }
    PixelArea around(const PixelArea& other) const {
        return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
                std::max(bottom, other.bottom)};
    }
    friend bool operator==(const PixelArea&, const PixelArea&) = default;
};

// What a quad, or two triangles, bring to a picture.
struct Piece {
    std::uint64_t hash; // of all that its pixels depend on
    PixelArea area;
    std::uint32_t firstIndex;
    std::uint32_t indexCount;
    std::uint32_t batch;
};

// The few areas that have to be drawn anew.
class Damage {
public:
    void add(PixelArea area);
    void add(const Damage& other) {
        for (const PixelArea& area : other.areas_)
            add(area);
    }
    // All that isn't the same in both pictures, where it was and where it is.
    void addDifference(const std::vector<Piece>& before, const std::vector<Piece>& now);
    const std::vector<PixelArea>& areas() const noexcept { return areas_; }

private:
    std::vector<PixelArea> areas_;
};

} // namespace poker
