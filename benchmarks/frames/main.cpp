#include <benchmark/benchmark.h>

#include "support/VirtualScreen.h"

// On a screen that nobody sees, or where DISPLAY says: there the GPU draws.
int main(int argc, char** argv) {
    // It ends with this process: until then, drivers talk to it.
    [[maybe_unused]] static const auto* const screen =
        std::getenv("DISPLAY") ? nullptr : new poker::VirtualScreen(1280, 720);
    setenv("SDL_VIDEODRIVER", "x11", 1);
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return 0;
}
