#include <SDL.h>
#include <benchmark/benchmark.h>

#include <optional>

#include "support/VirtualScreen.h"

// On a screen that nobody sees, or where DISPLAY says: there the GPU draws.
int main(int argc, char** argv) {
    std::optional<poker::VirtualScreen> screen;
    if (!std::getenv("DISPLAY")) screen.emplace(1280, 720);
    setenv("SDL_VIDEODRIVER", "x11", 1);
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    SDL_Quit(); // before its screen is gone
    return 0;
}
