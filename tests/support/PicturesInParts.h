#pragma once

#include <GLES3/gl3.h>

#include <array>
#include <vector>

#include "display/GpuStage.h"
#include "display/Painter.h"

namespace poker {

// Draws a stage as a window does, whose two buffers take turns and keep what they show, and beside it as a
// whole.
class PicturesInParts {
public:
    PicturesInParts(int width, int height) : width_(width), height_(height) {
        const int before = surface();
        glGenFramebuffers(3, frames_.data());
        glGenRenderbuffers(3, colors_.data());
        for (std::size_t i = 0; i < 3; ++i) {
            glBindRenderbuffer(GL_RENDERBUFFER, colors_[i]);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
            glBindFramebuffer(GL_FRAMEBUFFER, frames_[i]);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors_[i]);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(before));
    }
    ~PicturesInParts() {
        glDeleteFramebuffers(3, frames_.data());
        glDeleteRenderbuffers(3, colors_.data());
    }

    struct Pictures {
        Bitmap inParts;
        Bitmap whole;
    };
    // As the stage is now.
    Pictures draw(GpuStage& stage) {
        const int before = surface();
        const Rectangle viewPort{0, 0, static_cast<double>(width_), static_cast<double>(height_)};
        do { // photos that a frame has no time for come with the next ones
            glBindFramebuffer(GL_FRAMEBUFFER, frames_[next_]);
            if (!inParts_.drawStage(stage, height_, viewPort, 2)) continue;
            next_ = 1 - next_;
            for (const PixelArea& area : inParts_.drawnAreas())
                drawnPixels += area.size();
        } while (stage.needsDrawing());
        Pictures pictures{pixelsOf(1 - next_), {}};
        glBindFramebuffer(GL_FRAMEBUFFER, frames_[2]);
        whole_.forgetFrames();
        whole_.drawStage(stage, height_, viewPort);
        pictures.whole = pixelsOf(2);
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(before));
        stage.requestDrawing(); // its own window hasn't drawn it
        return pictures;
    }
    long drawnPixels = 0; // in parts

private:
    static int surface() {
        int current = 0;
        glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &current);
        return current;
    }
    Bitmap pixelsOf(std::size_t frame) const {
        Bitmap picture(width_, height_);
        glBindFramebuffer(GL_FRAMEBUFFER, frames_[frame]);
        glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
        return picture;
    }

    int width_;
    int height_;
    std::array<unsigned, 3> frames_{};
    std::array<unsigned, 3> colors_{};
    std::size_t next_ = 0;
    Painter inParts_;
    Painter whole_;
};

} // namespace poker
