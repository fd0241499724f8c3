#include "Atlas.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <sstream>

#include "DistanceField.h"

namespace poker {

namespace {

// Each picture goes on for a few pixels beyond its edges: tiles meet without a seam, and neighbours don't
// shine through where the sheet is halved.
constexpr int BEYOND = 4;
constexpr int MARGIN = 2 * BEYOND;
constexpr double SMALL = 64 * 64; // pixels: a smaller area hides too little to be worth a search

struct Place {
    const Picture* picture;
    int width;
    int height;
    int x = 0;
    int y = 0;
};

// Puts each picture as high up as it fits, the tallest first.
void arrange(std::vector<Place>& places, Bitmap& sheet) {
    std::ranges::stable_sort(places, std::greater(), &Place::height);
    double area = 0;
    int widest = 0;
    for (const Place& place : places) {
        area += (place.width + MARGIN) * (place.height + MARGIN);
        widest = std::max(widest, place.width + 2 * MARGIN);
    }
    std::vector<int> heights(std::max(widest, static_cast<int>(std::sqrt(area) * 1.04)), MARGIN);
    for (Place& place : places) {
        const int width = place.width + MARGIN;
        int bottom = std::numeric_limits<int>::max();
        for (int x = MARGIN; x + width <= std::ssize(heights); ++x) {
            const int top = *std::max_element(heights.begin() + x, heights.begin() + x + width);
            if (top < bottom) {
                bottom = top;
                place.x = x;
            }
        }
        place.y = bottom;
        std::fill_n(heights.begin() + place.x, width, bottom + place.height + MARGIN);
    }
    sheet = Bitmap(static_cast<int>(heights.size()), std::ranges::max(heights));
}

Bitmap draw(const Picture& picture, int width, int height) {
    if (picture.isDistanceField) return makeDistanceField(*picture.drawing, width, height);
    if (!picture.hasFilters) return picture.drawing->draw(width, height);
    const Bitmap large = picture.drawing->draw(2 * width, 2 * height);
    Bitmap pixels(width, height);
    for (int y = 0; y < height; ++y) {
        const std::uint8_t* upper = large.at(0, 2 * y);
        const std::uint8_t* lower = large.at(0, 2 * y + 1);
        std::uint8_t* out = pixels.at(0, y);
        for (int x = 0; x < width; ++x, upper += 8, lower += 8, out += 4) {
            for (int color = 0; color < 4; ++color) {
                const int sum = upper[color] + upper[color + 4] + lower[color] + lower[color + 4];
                out[color] = static_cast<std::uint8_t>((sum + 2) / 4);
            }
        }
    }
    return pixels;
}

// Row by row: how many opaque pixels end here in each column, and the widest row of columns that high.
Rectangle opaqueIn(const Bitmap& pixels) {
    std::vector<int> heights(static_cast<std::size_t>(pixels.width) + 1);
    Rectangle largest;
    for (int y = 0; y < pixels.height; ++y) {
        std::vector<std::size_t> rising; // columns, each higher than the one before
        for (std::size_t x = 0; x < heights.size(); ++x) {
            const bool isOpaque =
                std::cmp_less(x, pixels.width) && pixels.at(static_cast<int>(x), y)[3] == 255;
            heights[x] = isOpaque ? heights[x] + 1 : 0;
            while (!rising.empty() && heights[rising.back()] >= heights[x]) {
                const double height = heights[rising.back()];
                rising.pop_back();
                const std::size_t left = rising.empty() ? 0 : rising.back() + 1;
                const auto width = static_cast<double>(x - left);
                if (width * height > largest.width * largest.height)
                    largest = {static_cast<double>(left), y + 1 - height, width, height};
            }
            rising.push_back(x);
        }
    }
    // Where it is halved, what lies beside it shines in; but not beyond the picture's edges.
    const auto inset = [](double& start, double& length, int whole) {
        const double end = start + length;
        start = start == 0 ? 0 : start + MARGIN;
        length = std::max(0.0, (end == whole ? end : end - MARGIN) - start);
    };
    inset(largest.x, largest.width, pixels.width);
    inset(largest.y, largest.height, pixels.height);
    return largest;
}

// The first place keeps a little, so that all of it shows at a threshold of 0.
void sweep(Bitmap& pixels) {
    constexpr double FAINTEST = 0.02;
    for (int y = 0; y < pixels.height; ++y) {
        for (int x = 0; x < pixels.width; ++x) {
            const double right = x + 0.5 - pixels.width / 2.0;
            const double up = pixels.height / 2.0 - y - 0.5;
            const double turn = std::atan2(right, up) / (2 * std::numbers::pi);
            const double share = FAINTEST + (1 - FAINTEST) * (turn < 0 ? turn + 1 : turn);
            for (int color = 0; color < 4; ++color)
                pixels.at(x, y)[color] =
                    static_cast<std::uint8_t>(std::lround(pixels.at(x, y)[color] * share));
        }
    }
}

void paste(const Bitmap& pixels, const Place& place, Bitmap& sheet) {
    for (int y = -BEYOND; y < place.height + BEYOND; ++y) {
        for (int x = -BEYOND; x < place.width + BEYOND; ++x) {
            std::copy_n(pixels.at(std::clamp(x, 0, place.width - 1), std::clamp(y, 0, place.height - 1)), 4,
                        sheet.at(place.x + x, place.y + y));
        }
    }
}

} // namespace

std::string Atlas::describe(const std::string& name) const {
    std::ostringstream text;
    text << "<TextureAtlas imagePath=\"" << name << ".png\">\n";
    for (const Part& part : parts) {
        text << "<SubTexture name=\"" << part.name << "\" x=\"" << part.x << "\" y=\"" << part.y
             << "\" width=\"" << part.width << "\" height=\"" << part.height;
        const Rectangle& opaque = part.opaque;
        if (opaque.width * opaque.height > SMALL)
            text << "\" opaqueX=\"" << opaque.x << "\" opaqueY=\"" << opaque.y << "\" opaqueWidth=\""
                 << opaque.width << "\" opaqueHeight=\"" << opaque.height;
        text << "\"/>\n";
    }
    text << "</TextureAtlas>\n";
    return text.str();
}

Atlas makeAtlas(const std::vector<Picture>& pictures, int scale) {
    std::vector<Place> places;
    for (const Picture& picture : pictures) {
        places.push_back({&picture, static_cast<int>(std::lround(picture.drawing->width() * scale)),
                          static_cast<int>(std::lround(picture.drawing->height() * scale))});
    }
    Atlas atlas;
    arrange(places, atlas.sheet);
    for (const Place& place : places) {
        Bitmap pixels = draw(*place.picture, place.width, place.height);
        if (place.picture->isSwept) sweep(pixels);
        paste(pixels, place, atlas.sheet);
        atlas.parts.push_back(
            {place.picture->name, place.x, place.y, place.width, place.height, opaqueIn(pixels)});
    }
    return atlas;
}

} // namespace poker
