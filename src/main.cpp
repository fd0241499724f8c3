#include <cstdio>
#include <cstring>

#include "kernel/Loop.h"
#include "runtime/WindowStage.h"

int main(int argc, char** argv) {
    using namespace poker;
    bool isFullScreen = false;
    for (int i = 1; i < argc; ++i) {
        if (std::strcmp(argv[i], "--full-screen") == 0) {
            isFullScreen = true;
        } else {
            std::fprintf(stderr, "Unknown switch %s; --full-screen is the only one.\n", argv[i]);
            return 2;
        }
    }
    Loop loop;
    try {
        const auto stage = make<WindowStage>("Poker", 1280, 720, isFullScreen);
        stage->listen(StageEvent::CLOSE, [&] { loop.quit(); });
        loop.run();
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
