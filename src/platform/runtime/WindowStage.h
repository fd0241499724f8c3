#pragma once

#include <string>

#include "kernel/Loop.h"
#include "runtime/Stage.h"

struct SDL_Window;

namespace poker {

// A window of the desktop. It asks for what the player did, and raises "enterFrame", once per frame.
class WindowStage final : public Stage {
public:
    // Throws an Error of one line where there is no display.
    WindowStage(const std::string& title, int width, int height, bool isFullScreen);
    ~WindowStage() override;

    double width() const override { return width_; }
    double height() const override { return height_; }
    double fullScreenWidth() const override { return fullScreenWidth_; }
    double fullScreenHeight() const override { return fullScreenHeight_; }

private:
    void onFrame();
    void readSize();

    SDL_Window* window_ = nullptr;
    double width_ = 0;
    double height_ = 0;
    double fullScreenWidth_ = 0;
    double fullScreenHeight_ = 0;
    Ref<Timer> frames_;
};

} // namespace poker
