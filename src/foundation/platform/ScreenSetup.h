#pragma once

#include "kernel/Signal.h"
#include "runtime/Stage.h"

namespace poker::foundation {

// The size of the screen that the display covers, in native pixels. A window is followed for the whole run, a
// phone until it has settled in landscape.
class ScreenSetup : public Object {
public:
    explicit ScreenSetup(Ref<Stage> stage);

    double width() const { return width_; }
    double height() const { return height_; }
    // After either has changed.
    Signal<> changed;

private:
    void refreshSoon();
    void refresh();
    void take(double width, double height);

    Ref<Stage> stage_;
    double width_ = 1;
    double height_ = 1;
    Ref<Registration> pending_;
};

} // namespace poker::foundation
