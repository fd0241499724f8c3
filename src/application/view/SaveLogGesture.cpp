#include "application/view/SaveLogGesture.h"

#include <algorithm>
#include <cmath>

#include "display/Animator.h"
#include "display/Image.h"
#include "runtime/Capabilities.h"

namespace poker::application {

namespace {
constexpr double HOLD_MILLISECONDS = 2000;
constexpr double TREMBLING = 0.1; // inches that a held finger may move
constexpr double SECONDS_SHOWN = 0.9;
} // namespace

SaveLogGesture::SaveLogGesture(GpuStage& stage, Callback<> save) : stage_(stage), save_(std::move(save)) {
    stage.listen(TouchEvent::TOUCH, this, &SaveLogGesture::onTouch);
}

void SaveLogGesture::onTouch(TouchEvent& event) {
    switch (event.phase) {
        case TouchPhase::BEGAN: fingers_[event.id] = event.onStage; break;
        case TouchPhase::MOVED: {
            const Point start = event.startOnStage;
            if (std::hypot(event.onStage.x - start.x, event.onStage.y - start.y) <= inches(TREMBLING)) return;
            hasMoved_ = true;
            break;
        }
        case TouchPhase::ENDED:
        case TouchPhase::CANCELLED: fingers_.erase(event.id); break;
        default: return;
    }
    if (fingers_.empty()) hasMoved_ = false;
    if (holding_) holding_->remove();
    holding_ = nullptr;
    if (fingers_.size() == 2 && !hasMoved_)
        holding_ = Loop::current().after(HOLD_MILLISECONDS, bind(this, &SaveLogGesture::onHeld));
}

double SaveLogGesture::inches(double count) const {
    return Capabilities::current().screenDPI * count / stage_.contentScale();
}

void SaveLogGesture::onHeld() {
    const double side = inches(0.5);
    const double top = stage_.stageHeight() - side;
    std::vector<Rectangle> corners = {{0, top, side, side}, {stage_.stageWidth() - side, top, side, side}};
    for (const Rectangle& corner : corners) {
        auto mark = make<Quad>(side, side, 0xFFFFFF);
        mark->moveTo(corner.x, corner.y);
        mark->setAlpha(0.5);
        mark->setTouchable(false);
        stage_.addChild(mark);
        Animator::current().delayedCall(SECONDS_SHOWN, Callback<>(unowned([mark] { mark->dispose(); })));
    }
    for (const auto& [id, place] : fingers_) {
        const auto touched =
            std::find_if(corners.begin(), corners.end(),
                         [at = place](const Rectangle& corner) { return corner.contains(at); });
        if (touched != corners.end()) corners.erase(touched);
    }
    if (corners.empty()) save_();
}

} // namespace poker::application
