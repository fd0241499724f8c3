#pragma once

#include <utility>
#include <vector>

#include "display/Bitmap.h"
#include "display/DisplayObject.h"
#include "display/Texture.h"

namespace poker {

// How the pixels of a texture become colours.
enum class Ink : std::uint8_t { PLAIN, DISTANCE_FIELD };

// Collects what the display list shows into one vertex buffer, in one pass over the tree, and has the GPU
// draw it: a call only where texture, mask, blending or ink changes.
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
    // What the work draws, moved and fainter; as a shadow it is all of one colour.
    template <class Work>
    void drawShifted(Point offset, double alpha, Work work) {
        const Matrix outer = matrix_;
        const double outerAlpha = alpha_;
        matrix_ = matrix_ * Matrix{1, 0, 0, 1, offset.x, offset.y};
        alpha_ *= alpha;
        work();
        matrix_ = outer;
        alpha_ = outerAlpha;
    }
    template <class Work>
    void drawShadow(Point offset, std::uint32_t color, double alpha, Work work) {
        const std::int64_t outer = std::exchange(shadow_, color);
        drawShifted(offset, alpha, work);
        shadow_ = outer;
    }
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
        BlendMode blend;
        Ink ink;
        int mask;
        Rectangle clip;
        std::size_t firstIndex;
        std::size_t indexCount;
    };
    struct Program;
    static void setPicture(const Program& program, int index, const MaskState& state);

    void batchFor(const Texture& texture, Ink ink);
    std::uint32_t colorOf(std::uint32_t tint) const;
    void flush(const GpuStage& stage, int surfaceHeight, const Rectangle& viewPort);
    Program& programFor(const Batch& batch);

    // What the objects above the one that renders now add up to.
    Matrix matrix_;
    double alpha_ = 1;
    BlendMode blend_ = BlendMode::NORMAL;
    int mask_ = -1;
    std::int64_t shadow_ = -1; // the colour of everything, or its own
    Rectangle clip_;

    std::vector<Vertex> vertices_;
    std::vector<std::uint32_t> indices_;
    std::vector<Batch> batches_;
    std::vector<MaskState> masks_;
    std::vector<Program> programs_;
    unsigned vertexArray_ = 0;
    unsigned vertexBuffer_ = 0;
    unsigned indexBuffer_ = 0;
};

} // namespace poker
