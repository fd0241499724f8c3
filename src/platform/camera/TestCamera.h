#pragma once

#include "camera/Camera.h"
#include "kernel/Loop.h"

namespace poker {

// A camera for machines without one. A light wanders through its picture, and squares in the middle, black or
// white, say whose it is and when it was taken. They outlive the codec: a test reads them from whatever shows
// the picture.
class TestCamera final : public Camera {
public:
    static constexpr int COLUMNS = 8;
    static constexpr int ROWS = 4;
    static constexpr int SQUARE = 16; // pixels
    static constexpr int LEFT = (WIDTH - COLUMNS * SQUARE) / 2;
    static constexpr int TOP = (HEIGHT - ROWS * SQUARE) / 2;

    // What the squares say.
    struct Mark {
        static constexpr double TICK = 16; // milliseconds
        std::uint8_t owner = 0;
        std::uint16_t time = 0; // in ticks of the device's clock, which go round
        // A bit for each square, the upper left one first.
        std::uint32_t squares() const;
    };

    explicit TestCamera(std::uint8_t owner = 0) : owner_(owner) {
        timer_->ticked.add(bind(this, &TestCamera::draw));
    }

    Text name() const override { return "Test camera"; }
    Text position() const override { return "front"; }

private:
    void start() override { timer_->start(); }
    void stop() override { timer_->stop(); }
    void draw();

    std::uint8_t owner_;
    Ref<Timer> timer_ = make<Timer>(1000.0 / FPS);
};

} // namespace poker
