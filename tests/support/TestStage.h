#pragma once

#include "runtime/Stage.h"

namespace poker {

// A stage of any size, without a window.
class TestStage final : public Stage {
public:
    double width() const override { return size.width; }
    double height() const override { return size.height; }
    double fullScreenWidth() const override { return fullScreen.width; }
    double fullScreenHeight() const override { return fullScreen.height; }
    void setAspectRatio(std::string_view ratio) override { aspectRatio = ratio; }
    void setAutoOrients(bool isOn) override { isTurning = isOn; }
    std::string clipboard() const override { return copied; }
    void setClipboard(const std::string& text) override { copied = text; }

    void resize(double width, double height) {
        size = {width, height};
        raise(StageEvent::RESIZE);
    }

    struct Size {
        double width;
        double height;
    };
    Size size{1280, 720};
    Size fullScreen{1920, 1080};
    std::string aspectRatio;
    std::string copied;
    bool isTurning = true; // with the device
};

} // namespace poker
