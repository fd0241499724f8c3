#pragma once

#include <memory>

#include "display/Animator.h"
#include "display/Touch.h"
#include "display/text/Fonts.h"
#include "kit/Control.h"
#include "mvc/MediatorMap.h"
#include "runtime/InputEvents.h"
#include "support/Seen.h"
#include "support/TestLoop.h"
#include "support/TestStage.h"

namespace poker {

// A stage to play on without a GPU: fingers and keys as a person would use them, time by hand.
class TestScreen {
    std::unique_ptr<TestLoop> own_; // outlives all that shows

public:
    TestScreen() : TestScreen(std::make_unique<TestLoop>(), nullptr) {}
    // In the time of a test that has its own, and with its mediators.
    TestScreen(TestLoop& time, const Ref<MediatorMap>& mediators) : TestScreen(nullptr, &time) {
        mediators->follow(*stage);
    }
    ~TestScreen() { stage->removeChildren(); }

    // What has happened shows.
    void frame() {
        loop.settle();
        animator.advance();
        ValidationQueue::get().validateAll();
    }
    void pass(double milliseconds, double step = 16) {
        for (double passed = 0; passed < milliseconds; passed += step) {
            loop.advance(step);
            frame();
        }
    }
    Point middleOf(const DisplayObject& object) {
        const Rectangle bounds = object.boundsIn(*stage);
        return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    }
    void tap(const DisplayObject& object) { tapAt(middleOf(object)); }
    // As somebody does who looks first: two of them are no double tap.
    void tapAt(Point place) {
        constexpr double LOOK = 400;
        loop.advance(std::max(0.0, lastTap_ + LOOK - loop.loop.time()));
        tapAtOnce(place);
    }
    void tapAtOnce(Point place) {
        loop.loop.turn([&] { touches.press(1, place); });
        loop.loop.turn([&] { touches.release(1, place); });
        lastTap_ = loop.loop.time();
        frame();
    }
    void tapTwice(const DisplayObject& object) {
        const Point place = middleOf(object);
        tapAt(place);
        tapAtOnce(place);
    }
    void drag(Point from, Point to, int steps = 8, double milliseconds = 16) {
        touches.press(1, from);
        for (int i = 1; i <= steps; ++i) {
            loop.advance(milliseconds);
            const double share = static_cast<double>(i) / steps;
            touches.move(1, {from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share});
            frame();
        }
        touches.release(1, to);
        frame();
    }
    void press(Key key, bool hasControl = false, bool hasShift = false) {
        native->raise(KeyEvent::KEY_DOWN, key, hasControl, hasShift);
        frame();
    }
    void type(const std::string& text) {
        native->raise(TextEvent::TEXT, text);
        frame();
    }

    TestLoop& loop;
    Animator animator;
    Ref<TestStage> native = make<TestStage>();
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
    TouchProcessor touches{*stage};

private:
    double lastTap_ = -INFINITY;

    TestScreen(std::unique_ptr<TestLoop> own, TestLoop* time)
        : own_(std::move(own)), loop(time ? *time : *own_) {
        Fonts::get().add("test", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        stage->native = native;
    }
};

} // namespace poker
