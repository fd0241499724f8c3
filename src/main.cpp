#include <cstdio>
#include <cstring>

#include "application/PokerApplication.h"
#include "kernel/Error.h"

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
        const auto application = make<application::PokerApplication>(isFullScreen);
        loop.run();
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
