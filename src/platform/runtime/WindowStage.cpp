#include "runtime/WindowStage.h"

#include <SDL.h>

#include "runtime/Capabilities.h"

namespace poker {

WindowStage::WindowStage(const std::string& title, int width, int height, bool isFullScreen) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw Error("There is no display to open a window on (" + std::string(SDL_GetError()) + ").");
    }
    const Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (isFullScreen ? static_cast<Uint32>(SDL_WINDOW_FULLSCREEN_DESKTOP) : 0);
    window_ =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!window_) {
        const std::string reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw Error("The window does not open (" + reason + ").");
    }
    readSize();
    frames_ = make<Timer>(1000.0 / 60);
    frames_->ticked.add(bind(this, &WindowStage::onFrame));
    frames_->start();
}

WindowStage::~WindowStage() {
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void WindowStage::readSize() {
    int width = 0;
    int height = 0;
    SDL_GetWindowSizeInPixels(window_, &width, &height);
    width_ = width;
    height_ = height;
    SDL_DisplayMode screen{};
    SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window_), &screen);
    fullScreenWidth_ = screen.w;
    fullScreenHeight_ = screen.h;
    Capabilities& capabilities = Capabilities::current();
    capabilities.screenResolutionX = screen.w;
    capabilities.screenResolutionY = screen.h;
}

void WindowStage::onFrame() {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) raise(StageEvent::CLOSE);
        if (event.type != SDL_WINDOWEVENT) continue;
        switch (event.window.event) {
            case SDL_WINDOWEVENT_SIZE_CHANGED:
                readSize();
                raise(StageEvent::RESIZE);
                break;
            case SDL_WINDOWEVENT_MINIMIZED: raise(StageEvent::DEACTIVATE); break;
            case SDL_WINDOWEVENT_RESTORED: raise(StageEvent::ACTIVATE); break;
            default: break;
        }
    }
    raise(StageEvent::ENTER_FRAME);
}

} // namespace poker
