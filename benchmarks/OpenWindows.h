#pragma once

#include "display/GpuContext.h"
#include "display/Painter.h"
#include "support/ProgramLooks.h"
#include "support/TestWindows.h"

namespace poker {

// A base class, so that the GPU outlives what is drawn.
template <class Test>
struct TestWithGpu {
    TestWithGpu() { test.logs->threshold = LogLevel::ERROR; }
    Test test;
    HiddenGpu gpu;
};

// Windows as the program dresses them, with all that stands behind them, over an empty screen.
template <class Test>
struct OpenWindowsOf : TestWithGpu<Test>, WindowScreen {
    OpenWindowsOf() : WindowScreen(this->test) {}

    Painter painter;
    ProgramLooks looks{*this->test.template get<foundation::Looks>(), {"main", "market"}, 2};
};
using OpenWindows = OpenWindowsOf<TestPlayer>;

} // namespace poker
