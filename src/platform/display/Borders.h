#pragma once

#include <algorithm>

#include "display/Texture.h"

namespace poker {

// The natural size of the borders round the part of a picture that stretches, and how much they shrink in an
// area that has no room for them: all alike, so that round corners stay round.
struct Borders {
    double left = 0, right = 0, top = 0, bottom = 0;
    double scale = 1;

    Borders(const Texture& picture, const Rectangle& grid, double width, double height) {
        if (grid.isEmpty()) return;
        left = grid.x;
        right = picture.width() - grid.right();
        top = grid.y;
        bottom = picture.height() - grid.bottom();
        scale = std::min({1.0, width / std::max(left + right, 1e-9), height / std::max(top + bottom, 1e-9)});
    }
};

} // namespace poker
