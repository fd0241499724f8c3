/*
 * Turns a drawing into a picture whose four channels all say how near the edge is. The drawing is
 * first made eight times finer; distancesInColumns measures up and down in it, then
 * makeDistanceField looks along one row per pixel and joins both ways by Pythagoras. This spares a
 * search through a whole square around each pixel. Inside means an alpha of at least 128, and both
 * functions must test it alike.
 */
#include "DistanceField.h"

#include <algorithm>
#include <cmath>

namespace poker {

namespace {

constexpr int FINER = 8;                     // the drawing that is measured
constexpr double REACH_OF_HEIGHT = 1.0 / 10; // where the picture is clear, or quite opaque

// How far up or down the other kind begins, in each pixel of a large drawing.
std::vector<float> distancesInColumns(const Bitmap& large, int reach) {
    std::vector<float> distances(static_cast<std::size_t>(large.width) * large.height);
    for (int x = 0; x < large.width; ++x) {
        const auto isInside = [&](int y) { return large.at(x, y)[3] >= 128; };
        const auto sweep = [&](int first, int last, int step) {
            float distance = static_cast<float>(reach);
            for (int y = first; y != last; y += step) {
                // The edge runs between two pixels, so the first one behind it is 0.5 away, the
                // next 1.5, up to the reach.
                if (y != first && isInside(y) != isInside(y - step)) distance = 0.5F;
                float& best = distances[static_cast<std::size_t>(y) * large.width + x];
                // The downward sweep must come first: it replaces the zeros of the new vector, and
                // the upward one keeps the smaller value.
                best = step > 0 ? distance : std::min(best, distance);
                distance = std::min(distance + 1, static_cast<float>(reach));
            }
        };
        sweep(0, large.height, 1);
        sweep(large.height - 1, -1, -1);
    }
    return distances;
}

} // namespace

Bitmap makeDistanceField(const VectorDrawing& drawing, int width, int height) {
    const Bitmap large = drawing.draw(width * FINER, height * FINER);
    const int reach = static_cast<int>(std::ceil(height * FINER * REACH_OF_HEIGHT));
    const std::vector<float> columns = distancesInColumns(large, reach);
    Bitmap field(width, height);
    for (int y = 0; y < height; ++y) {
        const int row = y * FINER + FINER / 2;
        for (int x = 0; x < width; ++x) {
            const int middle = x * FINER + FINER / 2;
            const bool isInside = large.at(middle, row)[3] >= 128;
            double nearest = reach;
            for (int at = std::max(0, middle - reach); at < std::min(large.width, middle + reach); ++at) {
                const bool isOther = (large.at(at, row)[3] >= 128) != isInside;
                // A pixel of the other kind is itself the goal, so only the way along the row
                // counts.
                const double down = isOther ? 0 : columns[static_cast<std::size_t>(row) * large.width + at];
                nearest = std::min(nearest, std::hypot(at - middle, down));
            }
            // With a reach of 32, a nearest of 16 gives 0.75 inside, stored as 191, and 0.25
            // outside, stored as 64.
            const double alpha = 0.5 + (isInside ? nearest : -nearest) / reach / 2;
            std::fill_n(field.at(x, y), 4, static_cast<std::uint8_t>(std::lround(255 * alpha)));
        }
    }
    return field;
}

} // namespace poker
