#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

#include "display/Geometry.h"

namespace poker {

// Where something shows, by the cells of a grid over the stage.
class Cover {
public:
    static constexpr std::size_t SIDE = 32;

    // The cells of a rectangle.
    struct Area {
        std::size_t top;
        std::size_t bottom;
        std::uint32_t columns;
    };

    void add(const Area& area) {
        for (std::size_t row = area.top; row <= area.bottom; ++row)
            rows_[row] |= area.columns;
    }
    bool meets(const Area& area) const {
        std::uint32_t common = 0;
        for (std::size_t row = area.top; row <= area.bottom; ++row)
            common |= rows_[row] & area.columns;
        return common != 0;
    }

private:
    std::array<std::uint32_t, SIDE> rows_{};
};

// Draws at once what differs only in its place: all seats have the same parts. A quad moves forward past
// those that it doesn't touch. Kept from frame to frame, as it needs the same room each time.
template <class Batch>
class DrawOrder {
public:
    // Answers the indices in their new order.
    template <class Vertex>
    const std::vector<std::uint32_t>& join(std::vector<Batch>& batches, const Vertex* vertices,
                                           const std::uint32_t* indices, const Point& stage);

private:
    struct Group {
        Batch batch;
        std::size_t kind; // the first group like it
        Cover cover;
        std::size_t next; // where its next quad goes
    };
    struct Quad {
        const std::uint32_t* corners;
        std::size_t count;
        std::size_t group;
    };
    std::vector<Group> groups_;
    std::vector<std::size_t> order_; // of the groups
    std::vector<Quad> quads_;
    std::vector<std::uint32_t> indices_;
};

template <class Batch>
template <class Vertex>
const std::vector<std::uint32_t>& DrawOrder<Batch>::join(std::vector<Batch>& batches, const Vertex* vertices,
                                                         const std::uint32_t* indices, const Point& stage) {
    if (batches.size() < 3) { // nothing to join
        const std::size_t end = batches.empty() ? 0 : batches.back().firstIndex + batches.back().indexCount;
        indices_.assign(indices, indices + end);
        return indices_;
    }
    const float columnsPerUnit = Cover::SIDE / static_cast<float>(stage.x);
    const float rowsPerUnit = Cover::SIDE / static_cast<float>(stage.y);
    const auto cell = [](float place) {
        // What is no number ends at the border, too.
        return static_cast<std::size_t>(std::max(0.0F, std::min(Cover::SIDE - 1.0F, place)));
    };
    const auto areaOf = [&](const std::uint32_t* corners, std::size_t count) {
        float left = vertices[corners[0]].x;
        float right = left;
        float top = vertices[corners[0]].y;
        float bottom = top;
        for (std::size_t i = 1; i < count; ++i) {
            const Vertex& vertex = vertices[corners[i]];
            left = std::min(left, vertex.x);
            right = std::max(right, vertex.x);
            top = std::min(top, vertex.y);
            bottom = std::max(bottom, vertex.y);
        }
        return Cover::Area{
            cell(top * rowsPerUnit), cell(bottom * rowsPerUnit),
            (~0U << cell(left * columnsPerUnit)) & (~0U >> (Cover::SIDE - 1 - cell(right * columnsPerUnit)))};
    };
    const auto isLike = [](const Batch& one, const Batch& other) {
        return one.pixels == other.pixels && one.ink == other.ink && one.mask == other.mask &&
               one.clip == other.clip;
    };

    constexpr std::size_t QUAD = 6; // indices
    groups_.clear();
    order_.clear();
    quads_.clear();
    for (const Batch& batch : batches) {
        std::size_t kind = 0;
        while (kind < groups_.size() && !isLike(batch, groups_[kind].batch))
            ++kind;
        for (std::size_t i = 0; i < batch.indexCount; i += QUAD) {
            Quad quad{indices + batch.firstIndex + i, std::min(QUAD, batch.indexCount - i), groups_.size()};
            const Cover::Area area = areaOf(quad.corners, quad.count);
            std::size_t place = order_.size();
            for (; place > 0; --place) {
                const Group& before = groups_[order_[place - 1]];
                if (before.kind == kind) quad.group = order_[place - 1];
                if (before.cover.meets(area)) break;
            }
            if (quad.group == groups_.size()) {
                order_.insert(order_.begin() + static_cast<std::ptrdiff_t>(place), quad.group);
                groups_.push_back({batch, kind, {}, 0});
                groups_.back().batch.indexCount = 0;
            }
            groups_[quad.group].batch.indexCount += quad.count;
            groups_[quad.group].cover.add(area);
            quads_.push_back(quad);
        }
    }

    batches.clear();
    std::size_t end = 0;
    for (const std::size_t number : order_) {
        Group& group = groups_[number];
        group.batch.firstIndex = group.next = end;
        end += group.batch.indexCount;
        batches.push_back(group.batch);
    }
    indices_.resize(end);
    for (const Quad& quad : quads_) {
        std::copy_n(quad.corners, quad.count, &indices_[groups_[quad.group].next]);
        groups_[quad.group].next += quad.count;
    }
    return indices_;
}

} // namespace poker
