#pragma once

#include <memory>

#include "foundation/tracking/UncaughtErrors.h"
#include "kernel/Loop.h"
#include "mvc/Context.h"

namespace poker {
class Screen;
class WindowStage;
} // namespace poker

namespace poker::foundation {
class ScreenSetup;
}

namespace poker::application {

// The program: a window, what shows in it, and everything that is wired behind.
class PokerApplication : public Object {
public:
    explicit PokerApplication(bool isFullScreen);
    ~PokerApplication() override;

    // For who looks into the running program: tests.
    Injector& injector() const { return context_->injector(); }

private:
    void configure();
    void showVersion();
    void onActive(bool isActive);
    void onClose();

    Ref<WindowStage> window_;
    Ref<Screen> screen_;
    Ref<foundation::ScreenSetup> size_; // that the screen follows
    std::unique_ptr<Context> context_;
    Ref<ILogger> logger_;
    Ref<foundation::UncaughtErrors> uncaughtErrors_;
};

} // namespace poker::application
