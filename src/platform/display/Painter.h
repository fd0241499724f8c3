#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "display/Bitmap.h"
#include "display/DisplayObject.h"
#include "display/Texture.h"

namespace poker {

// How the pixels of a texture become colours.
enum class Ink : std::uint8_t { PLAIN, DISTANCE_FIELD };

// Collects what the display list shows into one vertex buffer, in one pass over the tree, and has the GPU
// draw it: a call only where texture, mask or ink changes.
class Painter {
public:
    struct Vertex {
        float x;
        float y;
        float u;
        float v;
        std::uint32_t color; // red in the lowest byte, multiplied by alpha
    };

    Painter();
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // Draws the whole stage into the view port of the current surface. All sizes in pixels.
    void drawStage(GpuStage& stage, int surfaceHeight, const Rectangle& viewPort);
    // The same into a bitmap.
    Bitmap toBitmap(GpuStage& stage, int width, int height);
    // Only collects; for measuring.
    void collect(GpuStage& stage);

    // Used by display objects while they render.
    void draw(DisplayObject& object);
    // From here on the object that renders now is drawn larger or smaller about a point of its own.
    void scaleAbout(Point point, double scale) {
        matrix_ = matrix_ * Matrix{scale, 0, 0, scale, point.x * (1 - scale), point.y * (1 - scale)};
    }
    // What an object draws within an area of its own, as a picture that a filter has worked on. It is kept:
    // only when the object draws something else is it made anew.
    struct Filtered {
        Ref<Texture> texture;
        std::size_t drawn = 0;
    };
    void filter(Filtered& kept, const Rectangle& area, double scale,
                const std::function<void(Painter&)>& draw, const std::function<void(Bitmap&)>& work);
    // A rectangle in the object's units that shows a part of the texture's inked area, given from 0 to 1.
    void addQuad(const Rectangle& place, const Texture& texture, const Rectangle& part, std::uint32_t tint,
                 Ink ink = Ink::PLAIN);
    // Triangles in the object's units, in one colour each corner or not at all textured.
    void addTriangles(const std::vector<Point>& corners, std::uint32_t tint);

    // From the units of the object that renders now to those of the stage.
    const Matrix& matrix() const noexcept { return matrix_; }

    std::size_t vertexCount() const noexcept { return vertices_.size(); }
    std::size_t drawCalls() const noexcept { return batches_.size(); }

    // After the GPU has lost everything: textures load again as they are used.
    void restoreContext();

private:
    struct MaskState {
        Matrix toMask; // from the stage to the mask's area, 0 to 1
        Point area;
        Ref<Texture> texture;
        double threshold;
        int outer;
    };
    struct Batch {
        GpuPixels* pixels;
        Ink ink;
        int mask;
        Rectangle clip;
        std::size_t firstIndex;
        std::size_t indexCount;
    };
    struct Program;
    static void setPicture(const Program& program, int index, const MaskState& state);

    // Starts over, with the area's corner at 0, 0.
    void begin(const Rectangle& area);
    std::size_t fingerprint() const;
    Bitmap toBitmap(int width, int height);
    void batchFor(const Texture& texture, Ink ink);
    std::uint32_t colorOf(std::uint32_t tint) const;
    void flush(int surfaceHeight, const Rectangle& viewPort);
    Program& programFor(const Batch& batch);

    // What the objects above the one that renders now add up to.
    Matrix matrix_;
    double alpha_ = 1;
    int mask_ = -1;
    Rectangle clip_;

    Point size_; // of what is drawn, in stage units
    std::uint32_t background_ = 0;
    bool isOpaque_ = true;
    std::unique_ptr<Painter> aside_; // draws what filters work on

    // Grows, and is filled anew each frame.
    template <class T>
    class Buffer {
    public:
        T* add(std::size_t count) {
            if (size_ + count > items_.size()) items_.resize(2 * (size_ + count));
            return &items_[std::exchange(size_, size_ + count)];
        }
        void clear() noexcept { size_ = 0; }
        std::size_t size() const noexcept { return size_; }
        std::size_t bytes() const noexcept { return size_ * sizeof(T); }
        const T* data() const noexcept { return items_.data(); }

    private:
        std::vector<T> items_;
        std::size_t size_ = 0;
    };
    Buffer<Vertex> vertices_;
    Buffer<std::uint32_t> indices_;
    std::vector<Batch> batches_;
    std::vector<MaskState> masks_;
    std::vector<Program> programs_;
    unsigned vertexArray_ = 0;
    unsigned vertexBuffer_ = 0;
    unsigned indexBuffer_ = 0;
};

} // namespace poker
