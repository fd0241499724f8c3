#pragma once

#include "display/Animator.h"
#include "display/Touch.h"
#include "display/text/Fonts.h"
#include "kit/Control.h"
#include "runtime/InputEvents.h"
#include "support/TestLoop.h"

namespace poker {

// A stage to play on without a GPU: fingers and keys as a person would use them, time by hand.
class TestScreen {
public:
    TestScreen() {
        const std::string fonts = "/usr/share/fonts/truetype/open-sans/";
        Fonts::get().add("test", fonts + "OpenSans-Semibold.ttf");
        stage->native = native;
    }
    ~TestScreen() { stage->removeChildren(); }

    void frame() {
        animator.advance();
        ValidationQueue::get().validateAll();
    }
    void pass(double milliseconds) {
        for (double passed = 0; passed < milliseconds; passed += 16) {
            loop.advance(16);
            frame();
        }
    }
    Point middleOf(const DisplayObject& object) {
        const Rectangle bounds = object.boundsIn(*stage);
        return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    }
    void tap(const DisplayObject& object) { tapAt(middleOf(object)); }
    void tapAt(Point place) {
        loop.loop.turn([&] { touches.press(1, place); });
        loop.loop.turn([&] { touches.release(1, place); });
        frame();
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

    struct NativeStage final : Stage {
        double width() const override { return 1366; }
        double height() const override { return 768; }
        double fullScreenWidth() const override { return 1366; }
        double fullScreenHeight() const override { return 768; }
        std::string clipboard() const override { return copied; }
        void setClipboard(const std::string& text) override { copied = text; }
        std::string copied;
    };

    TestLoop loop;
    Animator animator;
    Ref<NativeStage> native = make<NativeStage>();
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
    TouchProcessor touches{*stage};
};

} // namespace poker
