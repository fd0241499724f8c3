#pragma once

// Distances and sizes that views and styles share, in stage units.
namespace poker::assets {

// In a browser's page, where a mouse points, things are smaller than under a finger. The theme tells which.
class Size {
public:
    constexpr Size(double onDevice, double inBrowser) : onDevice_(onDevice), inBrowser_(inBrowser) {}
    explicit constexpr Size(double everywhere) : Size(everywhere, everywhere) {}
    operator double() const { return isInBrowser ? inBrowser_ : onDevice_; }

    static inline bool isInBrowser = false;

private:
    double onDevice_;
    double inBrowser_;
};

constexpr Size TINY_INDENT{2};
constexpr Size GAP{4}; // between an icon and its text
constexpr Size DEFAULT_INDENT{8, 6};
constexpr Size SMALL_INDENT{12, 8};
constexpr Size MEDIUM_INDENT{24, 16};
constexpr Size LARGE_INDENT{36, 24};
constexpr Size EXTRA_INDENT{48, 32};

constexpr Size SMALL_CONTROL_SIZE{12, 10};
constexpr Size MIDDLE_CONTROL_SIZE{20, 16};
constexpr Size CONTROL_SIZE{28, 18};
constexpr Size LARGE_CONTROL_SIZE{40, 22};
constexpr Size WIDE_CONTROL_SIZE{156, 106};
constexpr Size GRID_SIZE{44, 30};
constexpr Size DEFAULT_POPUP_BUTTON_SIZE{35, 30};

} // namespace poker::assets
