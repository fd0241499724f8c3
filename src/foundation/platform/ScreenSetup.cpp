#include "foundation/platform/ScreenSetup.h"

#include <limits>

#include "foundation/platform/SystemUtil.h"
#include "kernel/Loop.h"
#include "runtime/Capabilities.h"

namespace poker::foundation {

namespace {
constexpr const EventName<StageEvent>* SIZE_EVENTS[] = {&StageEvent::RESIZE, &StageEvent::ORIENTATION_CHANGE,
                                                        &StageEvent::ACTIVATE};
} // namespace

ScreenSetup::ScreenSetup(Ref<Stage> stage) : stage_(std::move(stage)) {
    if (!stage_) throw ArgumentError("Stage can'nt be null");
    if (SystemUtil::isIOS()) {
        take(stage_->fullScreenWidth(), stage_->fullScreenHeight());
        return;
    }
    take(stage_->width(), stage_->height());
    if (SystemUtil::isWindowsOS() && !SystemUtil::isAppRuntime()) return;
    for (const auto* name : SIZE_EVENTS)
        stage_->listen(*name, this, &ScreenSetup::refreshSoon, std::numeric_limits<int>::max());
}

void ScreenSetup::refreshSoon() {
    if (pending_) pending_->remove();
    pending_ = Loop::current().after(1, bind(this, &ScreenSetup::refresh));
}

void ScreenSetup::refresh() {
    const double width = stage_->width();
    const double height = stage_->height();
    if (SystemUtil::isDesktop()) return take(width, height);
    if (width < height) return stage_->setAspectRatio("landscape");

    const Capabilities& screen = Capabilities::current();
    const auto isScreenSide = [&](double size) {
        return size == screen.screenResolutionX || size == screen.screenResolutionY;
    };
    const bool fillsScreen = width == stage_->fullScreenWidth() && height == stage_->fullScreenHeight() &&
                             isScreenSide(width) && isScreenSide(height);
    if (!fillsScreen && !SystemUtil::isAppActive()) return refreshSoon();
    for (const auto* name : SIZE_EVENTS)
        stage_->unlisten(*name, this, &ScreenSetup::refreshSoon);
    take(width, height);
}

void ScreenSetup::take(double width, double height) {
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    changed.dispatch();
}

} // namespace poker::foundation
