#pragma once

#include "display/Bitmap.h"
#include "display/DisplayContainer.h"
#include "kernel/Signal.h"
#include "runtime/Stage.h"

namespace poker {

class TouchProcessor;

// The top of the display list: a virtual stage whose units are stretched over the view port.
class GpuStage final : public DisplayContainer {
public:
    GpuStage(double width, double height) : width_(width), height_(height), pixels_{width, height} {
        stage_ = this;
    }
    ~GpuStage() override { removeChildren(); }

    double stageWidth() const noexcept { return width_; }
    double stageHeight() const noexcept { return height_; }
    // Raises "resize" when the size differs.
    void resize(double width, double height);

    // How many pixels of the screen show it.
    void setPixels(double width, double height);
    // Pixels for one unit of the stage: text and drawings are made for it.
    double contentScale() const noexcept { return pixels_.y / height_; }

    std::uint32_t color() const noexcept { return color_; }
    void setColor(std::uint32_t color);

    // Every object as it enters or leaves, from the root down: mediators hang on these.
    Signal<DisplayObject&> objectAdded;
    Signal<DisplayObject&> objectRemoved;

    // How many objects have entered so far.
    std::uint64_t arrivals() const noexcept { return arrivals_; }

    // Where its touches come from; none in pictures without a screen.
    TouchProcessor* touches = nullptr;
    // What it shows on: keys, clipboard and the like come from there.
    Ref<Stage> native;

    // What it shows now, as large as on the screen.
    Bitmap toBitmap();
    // Draws it; none without a screen.
    Painter* painter = nullptr;

    // Whether something that shows has changed since the last frame.
    bool needsDrawing() const noexcept { return needsDrawing_; }
    void requestDrawing() noexcept { needsDrawing_ = true; }

    void render(Painter& painter) override;

private:
    friend class DisplayObject;

    double width_;
    double height_;
    Point pixels_;
    std::uint32_t color_ = 0;
    bool needsDrawing_ = true;
    std::uint64_t arrivals_ = 0;
};

} // namespace poker
