#pragma once

#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "display/Painter.h"
#include "kit/Screen.h"
#include "runtime/WindowStage.h"
#include "support/TestLoop.h"

namespace poker {

// A window like the program's, to which frames come as they do there. Each is finished when the call returns.
class ProgramWindow {
public:
    static constexpr int WIDTH = 1280;
    static constexpr int HEIGHT = 720;

    ProgramWindow() {
        SDL_GL_SetSwapInterval(0); // no frame waits for the screen
    }

    GpuStage& stage() { return screen_->stage(); }
    void frame() {
        constexpr double TIME = 1000.0 / 60 + 1e-6; // never too early for the window
        // After a slow one the window leaves some out.
        do {
            loop.advance(TIME);
        } while (stage().needsDrawing());
        glFinish();
    }
    // All of it is drawn: the ground has another colour, so nothing is left from the frame before.
    void wholeFrame() {
        stage().setColor(stage().color() ^ 1);
        frame();
    }

    void count(benchmark::State& state) {
        state.counters["quads"] = static_cast<double>(stage().painter->vertexCount()) / 4;
        state.counters["draw calls"] = static_cast<double>(stage().painter->drawCalls());
        state.counters["samples"] = samples();
    }
    // For each pixel.
    static int samples() {
        GLint samples = 0;
        glGetIntegerv(GL_SAMPLES, &samples);
        return samples;
    }

    TestLoop loop;

private:
    Ref<WindowStage> window_ = make<WindowStage>("", WIDTH, HEIGHT, false);
    Ref<Screen> screen_ = make<Screen>(window_, window_->window());
};

// Names a benchmark whose time is the clock's, and whose processor time is that of all threads: on a machine
// without GPU they draw. The first frames, which make textures and shaders, don't count.
#define FRAME_BENCHMARK(name) \
    BENCHMARK(name)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.5)->MeasureProcessCPUTime()->UseRealTime()

} // namespace poker
